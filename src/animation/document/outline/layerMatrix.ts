import { type Affine, joinAffines, rotation, scaling, translation } from '#basics';
import type { AnimatableProperty, Layer } from '../project/AnimationProject';

/** What says where a layer lies in its composition. With these values its own coordinates are those of the composition. */
export const unplaced = {
  x: 0,
  y: 0,
  rotation: 0,
  scaleX: 1,
  scaleY: 1,
  anchorX: 0,
  anchorY: 0,
} as const satisfies Partial<Record<AnimatableProperty, number>>;

export const placingProperties = Object.keys(unplaced) as readonly (keyof typeof unplaced)[];

/** From the layer's own coordinates into those of its composition: its anchor lands on its position. */
export function layerMatrix(pose: Layer): Affine {
  const { x, y, anchorX, anchorY } = pose;
  return [translation(x, y), layerTurn(pose), translation(-anchorX, -anchorY)].reduce(joinAffines);
}

/**
 * From the own coordinates of a composition into those of the one around it, for the layer that shows it: the composition is stretched to the layer's
 * box, the middle of which is the layer's origin.
 */
export function compositionMatrix(pose: Layer, { width, height }: Pick<Layer, 'width' | 'height'>): Affine {
  return [
    layerMatrix(pose),
    scaling(pose.width / width, pose.height / height),
    translation(-width / 2, -height / 2),
  ].reduce(joinAffines);
}

/** How the layer's own directions and lengths lie in its composition. */
export function layerTurn({ rotation: degrees, scaleX, scaleY }: Layer): Affine {
  return joinAffines(rotation(degrees), scaling(scaleX, scaleY));
}

/** The way back from `layerMatrix`; to a single point where the layer has no extent. */
export function layerMatrixBack({ x, y, rotation: degrees, scaleX, scaleY, anchorX, anchorY }: Layer): Affine {
  return [
    translation(anchorX, anchorY),
    scaling(scaleX && 1 / scaleX, scaleY && 1 / scaleY),
    rotation(-degrees),
    translation(-x, -y),
  ].reduce(joinAffines);
}
