import type { DesignNode } from '../nodes/DesignNode';
import type { Stroke, StrokeCap } from '../paints/Stroke';
import { cappedEnds } from './arrowCaps';

/** The cap that a stroke has at all of its ends, as the points of a vector say it; null where they differ. Below an arrow there is none. */
export function endCap(
  { type, vectorNetwork, strokeCap }: DesignNode,
  { cap = strokeCap }: Pick<Stroke, 'cap'>,
): StrokeCap | null {
  const ends = type === 'VECTOR' && vectorNetwork ? cappedEnds(vectorNetwork, cap) : [];
  const caps = new Set(ends.map((end) => drawnCap(end.cap)));
  if (caps.size > 1) return null;
  const [shared = drawnCap(cap)] = caps;
  return shared === drawnCap(cap) ? cap : shared;
}

function drawnCap(cap: StrokeCap): StrokeCap {
  return cap === 'ROUND' || cap === 'SQUARE' ? cap : 'NONE';
}
