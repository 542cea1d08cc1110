import type { CanvasKit, Path } from 'canvaskit-wasm';
import { clamp } from '#basics';
import { drawPath } from '#platform/drawing';
import type { Point } from '../geometry/Point';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import { fitCircleToPoints } from './fitCircleToPoints';
import { verticesAround } from './segmentChains';

/**
 * Recognises a network that is really the outline of a stroke, two sides about as far apart everywhere. Answers with its vertices in their
 * order around it.
 */
export function detectStrokeRibbon({ vertices, segments }: VectorNetwork): { ordered: number[] } | null {
  const count = vertices.length;
  if (count < 6 || count % 2 || count !== segments.length) return null;
  const ordered = verticesAround(segments);
  if (!ordered) return null;
  const half = count / 2;
  const points = ordered.map((vertex) => vertices[vertex]);
  const widths = points.slice(0, half).map((point, k) => distance(point, points[count - 1 - k]));
  const sideLength = points.slice(1, half).reduce((length, point, k) => length + distance(points[k], point), 0);
  const width = mean(widths);
  const deviation = Math.sqrt(mean(widths.map((each) => (each - width) ** 2)));
  const isRibbon = sideLength > 0 && width <= sideLength / 2 && deviation <= width / 2;
  return isRibbon ? { ordered } : null;
}

/** The middle between the sides of such an outline, an arc where it is one; null when its ends can't be told. The caller frees it. */
export function recoverStrokeCenterline(
  library: CanvasKit,
  { vertices }: VectorNetwork,
  ordered: readonly number[],
): Path | null {
  const points = ordered.map((vertex) => vertices[vertex]);
  const sides = sidesBetweenCaps(points);
  if (!sides) return null;
  const [there, back] = sides;
  const length = Math.min(there.length, back.length);
  if (length < 2) return null;
  const center = there.slice(0, length).map((point, k) => between(point, back[back.length - 1 - k]));
  const circle = fitCircleToPoints(center);
  return drawPath(library, (path) => {
    if (circle) {
      const { cx, cy, r, startAngleDeg, sweepDeg } = circle;
      path.addArc([cx - r, cy - r, cx + r, cy + r], startAngleDeg, sweepDeg);
    } else {
      path.moveTo(center[0].x, center[0].y);
      for (const { x, y } of center.slice(1)) path.lineTo(x, y);
    }
  });
}

/** The two long sides, each in the direction of the walk around; null unless there are two ends, each with a sharp turn on both sides. */
function sidesBetweenCaps(points: readonly Point[]): [Point[], Point[]] | null {
  const count = points.length;
  const directions = points.map((point, k) => directionTo(point, points[(k + 1) % count]));
  const isSharp = directions.map((leaving, k) => {
    const arriving = directions[(k + count - 1) % count];
    return Math.acos(clamp(arriving.x * leaving.x + arriving.y * leaving.y, -1, 1)) > Math.PI / 3;
  });
  const caps = [...isSharp.keys()].filter((k) => isSharp[k] && isSharp[(k + 1) % count]);
  if (caps.length !== 2) return null;
  const [first, second] = caps;
  return [points.slice(first + 1, second + 1), [...points.slice(second + 1), ...points.slice(0, first + 1)]];
}

function directionTo(from: Point, to: Point): Point {
  const length = distance(from, to) || 1;
  return { x: (to.x - from.x) / length, y: (to.y - from.y) / length };
}

function distance(a: Point, b: Point): number {
  return Math.hypot(b.x - a.x, b.y - a.y);
}

function between(a: Point, b: Point): Point {
  return { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 };
}

function mean(values: readonly number[]): number {
  return values.reduce((sum, value) => sum + value, 0) / values.length;
}
