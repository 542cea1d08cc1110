import { type Cubic, cubicPointAt, splitCubic } from '../Cubic';
import { noLength } from '../vectors';
import { type MeasuredSegment, parameterAtLength } from './measureSegment';

/** What remains of a segment without that much of its length at its start and its end. */
export function trimSegment(segment: MeasuredSegment, startCut: number, endCut: number): Cubic {
  const { cubic, length } = segment;
  if (startCut <= noLength && endCut <= noLength) return cubic;
  const from = parameterAtLength(segment, startCut);
  const to = parameterAtLength(segment, length - endCut);
  if (to - from <= noLength) {
    const point = cubicPointAt(cubic, (from + to) / 2);
    return [point, point, point, point];
  }
  const beforeEnd = to < 1 ? splitCubic(cubic, to)[0] : cubic;
  return from > 0 ? splitCubic(beforeEnd, from / to)[1] : beforeEnd;
}
