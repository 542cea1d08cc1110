import { type Layer, layerMatrixBack } from '#animation/document';
import { applyAffine, type Vector } from '#basics';

/** Where a point of the composition lies in the layer's own coordinates: the way back from `layerPointToParent`. */
export function parentPointToLayer(pose: Layer, point: Vector): Vector {
  const [scaleX, scaleY] = [pose.scaleX || flatScale, pose.scaleY || flatScale];
  return applyAffine(layerMatrixBack({ ...pose, scaleX, scaleY }), point);
}

/** Stands in for a scale of 0, from which there is no way back. */
const flatScale = 0.001;
