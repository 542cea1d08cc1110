import { clamp } from '../../values/clamp';
import type { Vector } from '../BezierContour';
import type { Cubic } from '../Cubic';
import { add, distance, dot, noLength, subtract, times } from '../vectors';

/**
 * The curve that leads from the end of one segment to the start of another and leaves and enters along both: part of a circle where it can be.
 * Its handles are at most `limit` long.
 */
export function filletCurve(incoming: Cubic, outgoing: Cubic, limit: number): Cubic {
  const [from, to] = [incoming[3], outgoing[0]];
  const chord = distance(from, to);
  if (limit <= noLength || chord <= noLength) return [from, from, to, to];
  const angle = turnAngle(incoming, outgoing);
  const chordOfUnitCircle = 2 * Math.sin(angle / 2);
  const handle = chordOfUnitCircle > 1e-5 ? ((4 / 3) * Math.tan(angle / 4) * chord) / chordOfUnitCircle : chord / 3;
  const length = Math.min(limit, handle);
  return [
    from,
    add(from, times(endDirection(incoming), length)),
    subtract(to, times(startDirection(outgoing), length)),
    to,
  ];
}

/** By how much the way turns from the end of one segment to the start of another: 0 when it goes straight on, π when it goes back. */
export function turnAngle(incoming: Cubic, outgoing: Cubic): number {
  return Math.acos(clamp(dot(endDirection(incoming), startDirection(outgoing)), -1, 1));
}

function startDirection([start, a, b, end]: Cubic): Vector {
  return direction(start, [a, b, end]);
}

function endDirection([start, a, b, end]: Cubic): Vector {
  return times(direction(end, [b, a, start]), -1);
}

/** The unit vector to the first of the points that lies elsewhere. */
function direction(from: Vector, points: Vector[]): Vector {
  for (const point of points) {
    const length = distance(from, point);
    if (length > noLength) return times(subtract(point, from), 1 / length);
  }
  return [0, 0];
}
