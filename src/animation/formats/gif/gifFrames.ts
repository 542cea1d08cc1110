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
  const times = frameTimes({ duration, fps });
  const end = Math.round(duration * 100);
  const starts = times.map((time) => Math.round(time * 100));
  // Players show a frame of one hundredth for ten, so a last one that short goes to the frame before it.
  const count = times.length > 1 && end - starts[times.length - 1] < 2 ? times.length - 1 : times.length;
  return times.slice(0, count).map((time, index) => {
    const next = index < count - 1 ? starts[index + 1] : end;
    return { time, delay: Math.max(2, next - starts[index]) * 10 };
  });
}
