/*
 * Turns vector networks, corner commands and polygon nodes into the strings that SVG attributes
 * take. Regions and loose segments both come down to one loop at a time: the corner code is asked
 * first, and only when it answers null is the loop walked segment by segment. Each writer lives
 * for one call, so nothing is shared between the functions.
 */
import { vectorNetworkToPathData } from '../corners/roundedVectors';
import type { PathCommand } from '../corners/smoothCornerPath';
import { polygonPoints } from '../geometry/polygonPoints';
import { roundTo } from '../geometry/roundTo';
import { SvgPathWriter } from '../geometry/SvgPathWriter';
import type { VectorNetwork, VectorSegment, VectorVertex } from '../geometry/VectorNetwork';
import type { DesignNode } from '../nodes/DesignNode';
import { appendChain, appendWalk } from './appendSegments';
import { looseSegments } from './looseSegments';
import { joinSegments } from './segmentChains';
import { strokeLines } from './strokeLines';

/** SVG path data for each region, and one for all segments that surround none. */
export function vectorNetworkToSVGPaths(network: VectorNetwork, decimals: number | null = 2): string[] {
  const { vertices, segments, regions } = network;
  const filled = regions.map(({ loops }) =>
    loops.map((loop) => vectorLoopToPathData(loop, segments, vertices, decimals)).join(''),
  );
  const loose = looseSegments(network);
  // The loose segments come last, so the index of a region is also that of its string.
  return loose.length ? [...filled, segmentsToPathData({ vertices, segments: loose }, decimals)] : filled;
}

/** SVG path data of the lines along which the strokes of a network run. */
export function strokeLinesToPathData(network: VectorNetwork): string {
  const path = new SvgPathWriter();
  for (const line of strokeLines(network)) appendChain(path, line, network.segments, network.vertices);
  return String(path);
}

export function segmentsToPathData(
  { vertices, segments }: Pick<VectorNetwork, 'vertices' | 'segments'>,
  decimals: number | null = 2,
): string {
  // Lines hold indices into the segments given here. For loose segments that shorter list must go
  // along, not the network's own.
  return joinSegments(segments)
    .map((line) => vectorLoopToPathData(line, segments, vertices, decimals))
    .join('');
}

export function vectorLoopToPathData(
  loop: readonly number[],
  segments: readonly VectorSegment[],
  vertices: readonly VectorVertex[],
  decimals: number | null = 2,
): string {
  if (!loop.length) return '';
  const rounded = vectorNetworkToPathData(loop, segments, vertices, decimals);
  if (rounded !== null) return rounded;
  const path = new SvgPathWriter(decimals);
  // The walk tells whether it came back to its start; an open line gets no Z, so no edge is added
  // between its ends.
  if (appendWalk(path, loop, segments, vertices, { straightness: 0.001 })) path.close();
  return String(path);
}

export function pathCommandsToData(commands: readonly PathCommand[]): string {
  const path = new SvgPathWriter();
  for (const command of commands) {
    // The last branch takes whatever isn't Z, C or M as a straight line to its x and y.
    if (command.type === 'Z') path.close();
    else if (command.type === 'C') path.cubicTo(command.x1, command.y1, command.x2, command.y2, command.x, command.y);
    else if (command.type === 'M') path.moveTo(command.x, command.y);
    else path.lineTo(command.x, command.y);
  }
  return String(path);
}

/** The `points` of an SVG polygon. */
export function polygonPointsAttribute(node: DesignNode): string {
  return polygonPoints(node)
    .map(({ x, y }) => `${roundTo(x, 2)},${roundTo(y, 2)}`)
    .join(' ');
}
