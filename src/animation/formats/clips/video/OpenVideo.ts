/** A video whose frames can be drawn. */
export interface OpenVideo {
  width: number;
  height: number;
  /** Seconds. */
  duration: number;
  /** One frame after another; each must be drawn before the next one is asked for. */
  framesAt(times: readonly number[]): AsyncIterable<DrawFrame>;
  close(): void;
}

/** Draws a frame over the whole canvas, whose size it is given. */
export type DrawFrame = (context: OffscreenCanvasRenderingContext2D, width: number, height: number) => void;

export const unreadableVideo = 'Не удалось прочитать видео. Выберите другой кодек или последовательность PNG.';
