import type { AnimatableProperty } from '../project/AnimationProject';
import type { Keyframe } from './Keyframe';

/**
 * How every value of a ready motion changes when one that it `shows` becomes another: an amount, such as a size, by its share, all others by as much.
 * Nothing where no share leads there.
 */
export function changeOfAll(
  track: readonly Pick<Keyframe, 'value'>[],
  shown: number,
  value: number,
  isAmount: boolean,
): ((value: number) => number) | undefined {
  if (!isAmount) return (each) => each + value - shown;
  if (track.every((key) => key.value === shown)) return () => value;
  return shown ? (each) => (each * (value || nearlyNothing)) / shown : undefined;
}

/** The shares of what becomes 0 have to stay, or the next value would find no motion any more. */
const nearlyNothing = 1e-7;

/** What grows and shrinks by shares, also in a motion. */
export const isAmount: Record<AnimatableProperty, boolean> = {
  x: false,
  y: false,
  width: true,
  height: true,
  rotation: false,
  scaleX: true,
  scaleY: true,
  anchorX: false,
  anchorY: false,
  opacity: true,
  strokeWidth: true,
  cornerRadius: true,
};
