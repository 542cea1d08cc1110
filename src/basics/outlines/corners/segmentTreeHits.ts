import type { Vector } from '../BezierContour';
import { type Cubic, splitCubic } from '../Cubic';
import { distance, noLength } from '../vectors';
import { controlBox, isStraight, type SegmentBox } from './measureSegment';
import type { SegmentTree } from './segmentTree';

/** What a search may still do, so that thousands of lines across each other can't take minutes. */
export interface SearchEffort {
  /** Curves that may still be looked at closely. Once there are none, all that may be in the way counts as being there. */
  left: number;
}

/** Whether the curve comes upon any segment of the tree but the two excluded ones. It counts as wide as the hull of its control points. */
export function segmentTreeHits(
  tree: SegmentTree,
  curve: Cubic,
  excludedIndexA: number,
  excludedIndexB: number,
  effort: SearchEffort = { left: Number.POSITIVE_INFINITY },
): boolean {
  const box = controlBox(curve);
  return hits(tree);

  function hits(node: SegmentTree): boolean {
    if (!boxesOverlap(node.box, box)) return false;
    if ('left' in node) return hits(node.left) || hits(node.right);
    for (const { index, box: segmentBox, cubic, straight } of node.segments)
      if (
        index !== excludedIndexA &&
        index !== excludedIndexB &&
        boxesOverlap(segmentBox, box) &&
        meets(cubic, straight, mostHalvings)
      )
        return true;
    return false;
  }

  function meets(cubic: Cubic, straight: boolean, halvings: number): boolean {
    if (effort.left-- <= 0) return true;
    if (!hullsMeet(straight ? [cubic[0], cubic[3]] : cubic, curve)) return false;
    if (straight || !halvings) return true;
    return splitCubic(cubic, 0.5).some((half) => meets(half, isStraight(half), halvings - 1));
  }
}

const mostHalvings = 6;

function boxesOverlap(a: SegmentBox, b: SegmentBox): boolean {
  return a.x1 > b.x0 + noLength && b.x1 > a.x0 + noLength && a.y1 > b.y0 + noLength && b.y1 > a.y0 + noLength;
}

/** Whether the convex hulls of some points and of some others meet. */
function hullsMeet(points: Vector[], others: Vector[]): boolean {
  return !hasSeparatingEdge(points, others) && !hasSeparatingEdge(others, points);
}

/** Whether the line along an edge of the points' hull has all of them on its left and all the others on its right. */
function hasSeparatingEdge(points: Vector[], others: Vector[]): boolean {
  for (const from of points)
    for (const to of points)
      if (distance(from, to) > noLength && areLeftOf(to, from, others) && areLeftOf(from, to, points)) return true;
  return false;
}

function areLeftOf(from: Vector, to: Vector, points: Vector[]): boolean {
  const dx = to[0] - from[0];
  const dy = to[1] - from[1];
  const tolerance = noLength * Math.sqrt(dx * dx + dy * dy);
  for (const point of points) if (dx * (point[1] - from[1]) - dy * (point[0] - from[0]) < -tolerance) return false;
  return true;
}
