/*
 * Gives one distance by which strokes can draw beyond an outline, the same for every side. Each
 * stroke starts from the width it has outside; with a network, that is stretched by its sharpest
 * pointed join or by square ends, whichever adds more. The largest result then competes with the
 * reach of arrow heads. It is an upper bound: the sharpest corner counts wherever it lies.
 */
import { clamp } from '#basics';
import type { Point } from '../geometry/Point';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import type { DesignNode } from '../nodes/DesignNode';
import type { Stroke, StrokeCap, StrokeJoin } from '../paints/Stroke';
import { looseEnds } from '../vectors/segmentEnds';
import { arrowCapStrokeExtent } from './arrowCaps';
import { widthOutside } from './widthOutside';

/** How far the strokes reach outside the node's outline. */
export function strokeOutset(
  strokes: readonly Stroke[],
  strokeCap: StrokeCap,
  vectorNetwork: VectorNetwork | null | undefined,
  node: Pick<DesignNode, 'strokeJoin' | 'strokeMiterLimit'>,
): number {
  const openEnds = vectorNetwork ? [...looseEnds(vectorNetwork)].map((k) => vectorNetwork.vertices[k]) : [];
  const reaches = strokes.map((stroke) => {
    // An open line has no inside: its stroke lies on both sides.
    const reach = widthOutside(openEnds.length && stroke.align === 'INSIDE' ? { ...stroke, align: 'CENTER' } : stroke);
    if (!reach || !vectorNetwork) return reach;
    // The corner of a square end lies half a weight along and half across, so a centred stroke of
    // 4 reaches 2 × √2.
    const isSquare = openEnds.some((end) => (end.strokeCap ?? stroke.cap ?? strokeCap) === 'SQUARE');
    const factor = miterFactor(vectorNetwork, stroke.join ?? node.strokeJoin, node.strokeMiterLimit);
    return reach * Math.max(factor, isSquare ? Math.SQRT2 : 1);
  });
  return Math.max(arrowCapStrokeExtent(strokes, strokeCap, vectorNetwork), ...reaches);
}

/** How much longer than the stroke is wide its sharpest pointed join is; 1 without any. */
export function miterFactor({ vertices, segments }: VectorNetwork, defaultJoin?: StrokeJoin, miterLimit = 4): number {
  const tangents = vertices.map((): Point[] => []);
  for (const { start, end, tangentStart, tangentEnd } of segments) {
    tangents[start].push(directionAt(vertices[start], tangentStart, vertices[end]));
    if (end !== start) tangents[end].push(directionAt(vertices[end], tangentEnd, vertices[start]));
  }
  let factor = 1;
  for (const [k, { strokeJoin }] of vertices.entries()) {
    // Only a vertex where two directions meet counts as a join, and its own setting goes before
    // the default.
    if (tangents[k].length !== 2 || (strokeJoin ?? defaultJoin ?? 'MITER') !== 'MITER') continue;
    const [u, v] = tangents[k];
    const lengths = Math.hypot(u.x, u.y) * Math.hypot(v.x, v.y);
    if (!lengths) continue;
    // Rounding can push the cosine just past 1, for which `acos` gives NaN.
    const angle = Math.acos(clamp((u.x * v.x + u.y * v.y) / lengths, -1, 1));
    // Both directions point away from the vertex: 90° gives 1.41, 10° gives 11.47. Where they
    // coincide the ratio is infinite, so a finite limit drops it.
    const ratio = 1 / Math.sin(angle / 2);
    // A longer point is cut off.
    if (ratio <= miterLimit) factor = Math.max(factor, ratio);
  }
  return factor;
}

/**
 * Tangents are relative to their vertex; a zero one means the segment sets out straight for its
 * other end.
 */
function directionAt(vertex: Point, tangent: Point, other: Point): Point {
  return tangent.x || tangent.y ? tangent : { x: other.x - vertex.x, y: other.y - vertex.y };
}
