import type { Vector } from './BezierContour';

/** The place nearest to `to` that lies in one of the eight directions from a point, as far away as that is across or up. Whole pixels stay whole. */
export function inEighths([x, y]: Vector, to: Vector): Vector {
  const [dx, dy] = [to[0] - x, to[1] - y];
  const angle = Math.round(Math.atan2(dy, dx) / (Math.PI / 4)) * (Math.PI / 4);
  const reach = Math.max(Math.abs(dx), Math.abs(dy));
  return [x + Math.round(Math.cos(angle)) * reach, y + Math.round(Math.sin(angle)) * reach];
}
