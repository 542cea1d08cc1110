import type { CompositionFrame } from '#animation/document';
import { frameTimes } from '../frames/frameCount';

/** Browsers show a GIF's frames for a fiftieth of a second at least. */
const maxFps = 50;

export interface GifFrame {
  /** What is shown: seconds of the project. */
  time: number;
  /** For how many milliseconds. */
  delay: number;
}

/** GIFs count in hundredths of a second, so the frames differ in length and still end with the project. */
export function gifFrames({ duration, fps: projectFps }: Pick<CompositionFrame, 'duration' | 'fps'>): GifFrame[] {
  const fps = Math.min(projectFps, maxFps);
  return frameTimes({ duration, fps }).map((time, index) => {
    const start = Math.round(time * 100);
    const end = Math.round(Math.min((index + 1) / fps, duration) * 100);
    return { time, delay: Math.max(1, end - start) * 10 };
  });
}
