import type { MeasuredSegment, SegmentBox } from './measureSegment';

/** Segments in boxes within bigger boxes, so that the ones near a place are found without looking at every one. */
export type SegmentTree =
  { box: SegmentBox; segments: MeasuredSegment[] } | { box: SegmentBox; left: SegmentTree; right: SegmentTree };

export function buildSegmentTree(segments: MeasuredSegment[]): SegmentTree {
  const box = boxAround(segments);
  if (segments.length <= segmentsPerLeaf) return { box, segments };
  const isWide = box.x1 - box.x0 >= box.y1 - box.y0;
  const [left, right] = halves(segments, isWide ? ({ x0, x1 }) => x0 + x1 : ({ y0, y1 }) => y0 + y1);
  return { box, left: buildSegmentTree(left), right: buildSegmentTree(right) };
}

const segmentsPerLeaf = 8;

function boxAround(segments: MeasuredSegment[]): SegmentBox {
  const all = { x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };
  for (const { box } of segments) {
    all.x0 = Math.min(all.x0, box.x0);
    all.y0 = Math.min(all.y0, box.y0);
    all.x1 = Math.max(all.x1, box.x1);
    all.y1 = Math.max(all.y1, box.y1);
  }
  return all;
}

/** The half of the segments with the lower places, and the others. Sorting bare numbers takes a tenth of the time of sorting segments. */
function halves(segments: MeasuredSegment[], placeOf: (box: SegmentBox) => number): MeasuredSegment[][] {
  // Whatever is no number would belong to neither half.
  const places = new Float64Array(segments.map(({ box }) => placeOf(box) || 0));
  const sorted = places.toSorted();
  const half = segments.length >> 1;
  const middle = sorted[half];
  let equalOnLeft = half - sorted.indexOf(middle);
  const isLeft = (place: number) => place < middle || (place === middle && equalOnLeft-- > 0);
  const [left, right]: MeasuredSegment[][] = [[], []];
  for (let k = 0; k < places.length; k++) (isLeft(places[k]) ? left : right).push(segments[k]);
  return [left, right];
}
