import type { Vector } from '#basics';
import type { Layer } from '../project/AnimationProject';

/** Where a point of the layer's own coordinates lies in the composition that holds the layer. */
export function layerPointToParent(pose: Layer, point: Vector): Vector {
  return layerPlacement(pose)(point);
}

/** The same for many points of one pose. */
export function layerPlacement({ x, y, rotation, scaleX, scaleY, anchorX, anchorY }: Layer): (point: Vector) => Vector {
  const angle = (rotation * Math.PI) / 180;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return ([px, py]) => {
    const dx = (px - anchorX) * scaleX;
    const dy = (py - anchorY) * scaleY;
    return [x + dx * cos - dy * sin, y + dx * sin + dy * cos];
  };
}
