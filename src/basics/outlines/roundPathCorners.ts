import { checkTime } from '../workers/withinTime';
import type { BezierContour, Vector } from './BezierContour';
import { type Cubic, contourCubics, contourOfCubics } from './Cubic';
import { filletCurve, turnAngle } from './corners/filletCurve';
import { type MeasuredSegment, measureSegment } from './corners/measureSegment';
import { buildSegmentTree, type SegmentTree } from './corners/segmentTree';
import { type SearchEffort, segmentTreeHits } from './corners/segmentTreeHits';
import { trimSegment } from './corners/trimSegment';
import { noLength } from './vectors';

/**
 * The contour with its corners rounded, by one radius or by one for each vertex, and never across another part of it. Every vertex becomes two.
 * Corners share the line between them half and half; one beside a vertex whose radius is null may take all of it.
 * A contour without a corner to round comes back as it is. `force` doubles its vertices all the same, so that their number stays while a radius moves.
 * `effort` is used up by what lies in the way of corners.
 */
export function roundPathCorners(
  contour: BezierContour,
  radius: number | readonly (number | null)[],
  force = false,
  effort?: SearchEffort,
): BezierContour {
  const steps = roundingSteps(contour, radius, force, effort);
  for (let step = steps.next(); ; step = steps.next()) if (step.done) return step.value;
}

/** The same, with a step for each corner: where much is in its way, all together can take a good part of a second. */
export function* roundingSteps(
  contour: BezierContour,
  radius: number | readonly (number | null)[],
  force = false,
  effort: SearchEffort = { left: mostCloseLooks },
): Generator<void, BezierContour> {
  const { v, c } = contour;
  const radii = v.map((_, k) => (Array.isArray(radius) ? radius[k] : radius));
  if (v.length < 2 || (!force && !radii.some(isLength))) return contour;

  const segments = contourCubics(contour).map(measureSegment);
  const tree = buildSegmentTree(segments);
  const cornerAt = (vertex: Vector, k: number): Corner => {
    const incoming = k || c ? segments.at(k - 1) : undefined;
    const outgoing = segments.at(k);
    if (!incoming || !outgoing) return sharpCorner(vertex);
    const shares = [radii.at(k - 1), radii[(k + 1) % v.length]].map((other) => (other === null ? almostAll : 0.5));
    const room = Math.min(incoming.length * shares[0], outgoing.length * shares[1]);
    const rounded = roundCorner(incoming, outgoing, radii[k], room, tree, effort);
    return rounded ?? sharpCorner(vertex);
  };
  const corners: Corner[] = [];
  for (const [k, vertex] of v.entries()) {
    corners.push(cornerAt(vertex, k));
    yield;
  }
  if (!force && !corners.some(({ cut }) => isLength(cut))) return contour;

  const curves = corners.flatMap(({ cut, fillet }, k) => {
    const next = corners[(k + 1) % corners.length];
    return segments[k] ? [fillet, trimSegment(segments[k], cut, next.cut)] : [fillet];
  });
  return contourOfCubics(curves, c);
}

/** What is left of a line says in which direction the corner leaves it. */
const almostAll = 0.9999;

interface Corner {
  /** How much of the segments' lengths the corner takes on both sides. */
  cut: number;
  /** What replaces them. */
  fillet: Cubic;
}

/** More than 20,000 curves in a tangle need. Thousands of long lines across each other would take minutes. */
const mostCloseLooks = 3_000_000;

/** Angles up to this are no corner, and so are turns straight back. */
const noAngle = 1e-5;

function isLength(length: number | null | undefined): length is number {
  return length !== undefined && length !== null && length > noLength && length < Infinity;
}

function sharpCorner(vertex: Cubic[0]): Corner {
  return { cut: 0, fillet: [vertex, vertex, vertex, vertex] };
}

function roundCorner(
  incoming: MeasuredSegment,
  outgoing: MeasuredSegment,
  radius: number | null | undefined,
  room: number,
  tree: SegmentTree,
  effort: SearchEffort,
): Corner | undefined {
  if (!isLength(radius) || !isLength(room)) return;
  checkTime();
  const angle = turnAngle(incoming.cubic, outgoing.cubic);
  if (angle < noAngle || Math.PI - angle < noAngle) return;
  const cornerOf = (cut: number): Corner => ({
    cut,
    fillet: filletCurve(trimSegment(incoming, 0, cut), trimSegment(outgoing, cut, 0), cut),
  });
  const isBlocked = ({ fillet }: Corner) => segmentTreeHits(tree, fillet, incoming.index, outgoing.index, effort);
  const widest = cornerOf(Math.min(radius * Math.tan(angle / 2), room));
  if (!isBlocked(widest)) return widest;
  let [low, high] = [0, widest.cut];
  for (let halving = 0; halving < 16 && effort.left > 0; halving++) {
    const middle = (low + high) / 2;
    if (isBlocked(cornerOf(middle))) high = middle;
    else low = middle;
  }
  return cornerOf(low);
}
