import type { BezierContour, Vector } from './BezierContour';
import { type Cubic, contourCubics } from './Cubic';
import { dot, subtract } from './vectors';

/** What a painter has to follow of an outline. Curves count as the lines between their control points, beside which none is longer. */
export interface OutlineEdges {
  /** How far all of them together go across and along. */
  across: number;
  along: number;
  /** About how often they cross each other. */
  crossings: number;
  /** How many curves turn back on themselves: a wide line around such a one takes as long as around a hundred others. */
  hooks: number;
}

export function edgesOf(contours: readonly BezierContour[]): OutlineEdges {
  const curves = contours.flatMap(contourCubics);
  const lines = curves.flatMap(linesBetween);
  const edges = { across: 0, along: 0, crossings: countCrossings(lines), hooks: curves.filter(isHook).length };
  for (const [from, to] of lines) {
    edges.across += Math.abs(to[0] - from[0]);
    edges.along += Math.abs(to[1] - from[1]);
  }
  return edges;
}

/** Whether some line between its control points leads back from where the one before came. */
function isHook([start, afterStart, beforeEnd, end]: Cubic): boolean {
  const middle = subtract(beforeEnd, afterStart);
  return dot(subtract(afterStart, start), middle) < 0 || dot(middle, subtract(end, beforeEnd)) < 0;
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
