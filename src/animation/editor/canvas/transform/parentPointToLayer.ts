import type { Layer } from '#animation/document';
import type { Vector } from '#basics';
import { reachFrom } from './scaleAbout';

/** Where a point of the composition lies in the layer's own coordinates: the way back from `layerPointToParent`. */
export function parentPointToLayer(pose: Layer, point: Vector): Vector {
  const { anchorX, anchorY, scaleX, scaleY } = pose;
  const [x, y] = reachFrom(pose, [anchorX, anchorY], point);
  return [x / (scaleX || flatScale) + anchorX, y / (scaleY || flatScale) + anchorY];
}

/** Stands in for a scale of 0, from which there is no way back. */
const flatScale = 0.001;
