import { type Layer, layerMatrixBack, layerPointToParent } from '#animation/document';
import { turnAffine, type Vector } from '#basics';

/** What a drag on a handle changes. */
export type Placement = Pick<Layer, 'scaleX' | 'scaleY' | 'x' | 'y'>;

/** The placement with which the layer has these scales while `fixed`, one of its own points, stays where it is. */
export function scaleAbout(pose: Layer, fixed: Vector, scaleX: number, scaleY: number): Placement {
  const before = layerPointToParent(pose, fixed);
  const after = layerPointToParent({ ...pose, scaleX, scaleY }, fixed);
  return { scaleX, scaleY, x: pose.x + before[0] - after[0], y: pose.y + before[1] - after[1] };
}

/** How far `target` lies from `fixed`, one of the layer's own points, measured along the layer's turned axes. */
export function reachFrom(pose: Layer, fixed: Vector, target: Vector): Vector {
  const [x, y] = layerPointToParent(pose, fixed);
  return turnAffine(layerMatrixBack({ ...pose, scaleX: 1, scaleY: 1 }), [target[0] - x, target[1] - y]);
}
