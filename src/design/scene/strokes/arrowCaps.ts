import type { Point } from '../geometry/Point';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import type { DesignNode } from '../nodes/DesignNode';
import type { Stroke, StrokeCap } from '../paints/Stroke';
import { hasLength, looseEnds } from '../vectors/segmentEnds';
import { lineStrokeEnds } from './lineStrokes';

/** The length of a filled arrow head, in stroke weights. */
export const ARROW_HEAD_UNIT = 4;

/** The same for the strokes of an open head, and how far they stand off the path: design files have them so. */
const openHead = { length: 4.5, halfAngle: Math.PI / 4 };

export interface ArrowCapPlacement extends Point {
  /** Radians; where the path leaves through this end. */
  readonly angle: number;
  readonly cap: StrokeCap;
}

export function isArrowCap(cap: StrokeCap | undefined): boolean {
  return cap === 'ARROW_LINES' || cap === 'ARROW_EQUILATERAL';
}

/** The arrows that a stroke has at the open ends of a line or vector. */
export function strokeArrows(node: DesignNode, stroke: Stroke): ArrowCapPlacement[] {
  const { cap = node.strokeCap } = stroke;
  const { type, width, height, vectorNetwork } = node;
  if (type === 'LINE') {
    const ends = lineStrokeEnds(node, stroke);
    return lineArrowCaps(width, height, cap).map((arrow, k) => ({ ...arrow, ...ends[k] }));
  }
  return type === 'VECTOR' && vectorNetwork ? openPathEndpoints(vectorNetwork, cap) : [];
}

/** The ends of a network that carry an arrow. */
export function openPathEndpoints(network: VectorNetwork, defaultCap: StrokeCap): ArrowCapPlacement[] {
  return cappedEnds(network, defaultCap).filter(({ cap }) => isArrowCap(cap));
}

/** Where the lines of a network end, each with the cap of its vertex, or else the given one. */
export function cappedEnds(network: VectorNetwork, defaultCap: StrokeCap): ArrowCapPlacement[] {
  const { vertices } = network;
  const segments = network.segments.filter((segment) => hasLength(vertices, segment));
  const ends = looseEnds({ ...network, segments });
  const placements: ArrowCapPlacement[] = [];
  for (const { start, end, tangentStart, tangentEnd } of segments) {
    for (const [index, other, tangent] of [
      [start, end, tangentStart],
      [end, start, tangentEnd],
    ] as const) {
      if (!ends.has(index)) continue;
      const vertex = vertices[index];
      const cap = vertex.strokeCap ?? defaultCap;
      const isCurved = Math.abs(tangent.x) > 0.001 || Math.abs(tangent.y) > 0.001;
      const behind = isCurved ? { x: vertex.x + tangent.x, y: vertex.y + tangent.y } : vertices[other];
      const [dx, dy] = [vertex.x - behind.x, vertex.y - behind.y];
      if (dx || dy) placements.push({ x: vertex.x, y: vertex.y, angle: Math.atan2(dy, dx), cap });
    }
  }
  return placements;
}

/** The arrows of a line from (0, 0) to (`width`, `height`). */
export function lineArrowCaps(width: number, height: number, cap: StrokeCap): ArrowCapPlacement[] {
  if (!isArrowCap(cap) || (!width && !height)) return [];
  return [
    { x: 0, y: 0, angle: Math.atan2(-height, -width), cap },
    { x: width, y: height, angle: Math.atan2(height, width), cap },
  ];
}

/** A filled head: the tip on the end point, then the two corners of its base. */
export function arrowHeadTriangle(x: number, y: number, angle: number, weight: number): [Point, Point, Point] {
  const halfBase = (ARROW_HEAD_UNIT * weight) / 2;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const baseX = x - halfBase * Math.sqrt(3) * cos;
  const baseY = y - halfBase * Math.sqrt(3) * sin;
  return [
    { x, y },
    { x: baseX + halfBase * sin, y: baseY - halfBase * cos },
    { x: baseX - halfBase * sin, y: baseY + halfBase * cos },
  ];
}

/** An open head: two strokes with round ends, back from the end point. */
export function arrowHeadLines(x: number, y: number, angle: number, weight: number): { from: Point; to: Point }[] {
  const length = openHead.length * weight;
  return [Math.PI - openHead.halfAngle, Math.PI + openHead.halfAngle].map((back) => ({
    from: { x, y },
    to: { x: x + length * Math.cos(angle + back), y: y + length * Math.sin(angle + back) },
  }));
}

/** How far arrow heads may reach beyond the path; 0 without any. */
export function arrowCapStrokeExtent(
  strokes: readonly Stroke[],
  nodeCap: StrokeCap,
  vectorNetwork: VectorNetwork | null | undefined,
): number {
  const hasArrowVertex = vectorNetwork?.vertices.some(({ strokeCap }) => isArrowCap(strokeCap)) ?? false;
  const withArrows = strokes.filter(({ visible, cap }) => visible && (hasArrowVertex || isArrowCap(cap ?? nodeCap)));
  return Math.max(0, ...withArrows.map(({ weight }) => 4.5 * weight));
}
