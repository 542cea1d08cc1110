import { type BezierContour, type Cubic, contourCubics, type Vector } from '#basics';
import type { Layer, LayerClip } from '../project/AnimationProject';
import { layerContours, scaledContour } from './layerOutline';

/** What a painter has to follow of an outline that fills a box of one pixel. Curves count as the lines between their control points, beside which none is longer. */
export interface OutlineEdges {
  /** How far all of them together go across and along. */
  across: number;
  along: number;
  /** About how often they cross each other. */
  crossings: number;
}

/** Of the layer as it is stored, with sharp corners. */
export function layerEdges(layer: Layer): OutlineEdges {
  return remembered(layer, () => layerContours({ ...layer, width: 1, height: 1 }));
}

export function clipEdges(clip: LayerClip): OutlineEdges {
  const scale: Vector = [1 / clip.width, 1 / clip.height];
  return remembered(clip, () =>
    clip.shapes.flatMap(({ contours }) => contours.map(({ points }) => scaledContour({ points, closed: true }, scale))),
  );
}

function remembered(outlined: Layer | LayerClip, contoursOf: () => BezierContour[]): OutlineEdges {
  const edges = known.get(outlined) ?? edgesOf(contoursOf());
  known.set(outlined, edges);
  return edges;
}

const known = new WeakMap<Layer | LayerClip, OutlineEdges>();

/** Of contours that together fill such a box. */
export function edgesOf(contours: readonly BezierContour[]): OutlineEdges {
  const lines = contours.flatMap(contourCubics).flatMap(linesBetween);
  const edges = { across: 0, along: 0, crossings: countCrossings(lines) };
  for (const [from, to] of lines) {
    edges.across += Math.abs(to[0] - from[0]);
    edges.along += Math.abs(to[1] - from[1]);
  }
  return edges;
}

type Line = [from: Vector, to: Vector];

function linesBetween([start, afterStart, beforeEnd, end]: Cubic): Line[] {
  const lines: Line[] = [
    [start, afterStart],
    [afterStart, beforeEnd],
    [beforeEnd, end],
  ];
  return lines.filter(([from, to]) => from[0] !== to[0] || from[1] !== to[1]);
}

/** Looks at some pairs all through the outline, and takes all others to be like them. So few lines that they take no time may all cross. */
function countCrossings(lines: readonly Line[]): number {
  const pairs = (lines.length * (lines.length - 1)) / 2;
  if (lines.length <= fewLines) return pairs;
  let found = 0;
  for (let look = 1; look <= looks; look++) {
    // With these steps no two looks come near each other.
    const [one, other] = [0.7548776662, 0.569840291].map(
      (step) => lines[Math.floor(((look * step) % 1) * lines.length)],
    );
    if (doCross(one, other)) found++;
  }
  return (found / looks) * pairs;
}

const fewLines = 100;

const looks = 1000;

function doCross([a, b]: Line, [c, d]: Line): boolean {
  return side(a, b, c) * side(a, b, d) < 0 && side(c, d, a) * side(c, d, b) < 0;
}

/** On which side of a line a point lies, by its sign. */
function side(from: Vector, to: Vector, [x, y]: Vector): number {
  return (to[0] - from[0]) * (y - from[1]) - (to[1] - from[1]) * (x - from[0]);
}
