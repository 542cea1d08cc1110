import { turnAffine, type Vector } from '#basics';
import type { Layer } from '../project/AnimationProject';
import { layerTurn } from './layerMatrix';

/** Where a point of the layer's own coordinates lies in the composition that holds the layer. */
export function layerPointToParent(pose: Layer, point: Vector): Vector {
  return layerPlacement(pose)(point);
}

/** The same for many points of one pose. */
export function layerPlacement(pose: Layer): (point: Vector) => Vector {
  const { x, y, anchorX, anchorY } = pose;
  const turn = layerTurn(pose);
  return ([px, py]) => {
    const [dx, dy] = turnAffine(turn, [px - anchorX, py - anchorY]);
    return [x + dx, y + dy];
  };
}
