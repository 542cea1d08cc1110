import { easingCurves, type Keyframe } from '#animation/document';
import type { LottieKey } from '../LottieDocument';

/** A key before it is written: what it holds, and how it leads to the next one. */
export interface HeldKey<Held> extends Pick<Keyframe, 'time' | 'easing' | 'bezier'> {
  held: Held[];
}

/** The keys as Lottie has them. The last one leads nowhere: players take one that does for the start of a further way. */
export function lottieKeys<Held>(keys: readonly HeldKey<Held>[], fps: number): LottieKey<Held>[] {
  return keys.map((key, index) => {
    const start = { t: key.time * fps, s: key.held };
    return index < keys.length - 1 ? { ...start, e: keys[index + 1].held, ...lottieEasing(key) } : start;
  });
}

function lottieEasing({
  easing,
  bezier,
}: Pick<Keyframe, 'easing' | 'bezier'>): Pick<LottieKey<never>, 'o' | 'i' | 'h'> {
  if (easing === 'hold') return { h: 1 };
  const [x1, y1, x2, y2] = bezier ?? easingCurves[easing];
  return { o: { x: [x1], y: [y1] }, i: { x: [x2], y: [y2] } };
}
