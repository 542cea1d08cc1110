import { clamp } from '#basics';
import type { AnimatableProperty } from '../project/AnimationProject';

const coordinate = [-100_000, 100_000] as const;
const length = [0, 16_384] as const;
const factor = [-100, 100] as const;

/** The least and the greatest value that a project file may hold for a property, on the layer itself and in its keys. */
export const fileLayerRanges: Record<AnimatableProperty, readonly [min: number, max: number]> = {
  x: coordinate,
  y: coordinate,
  width: length,
  height: length,
  rotation: coordinate,
  scaleX: factor,
  scaleY: factor,
  anchorX: coordinate,
  anchorY: coordinate,
  opacity: [0, 100],
  strokeWidth: [0, 1024],
  cornerRadius: length,
};

/** The value as a layer or a key may hold it: curves can swing beyond what a project file has. */
export function storableValue(property: AnimatableProperty, value: number): number {
  return clamp(value, ...fileLayerRanges[property]);
}
