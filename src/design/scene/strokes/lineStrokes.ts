import { GeometryBlobWriter } from '../geometry/GeometryBlobWriter';
import type { GeometryPath } from '../geometry/GeometryPath';
import { geometryBounds } from '../geometry/geometryBounds';
import type { Point } from '../geometry/Point';
import type { DesignNode } from '../nodes/DesignNode';
import type { Stroke } from '../paints/Stroke';

type Line = Pick<DesignNode, 'width' | 'height' | 'strokeCap' | 'strokeGeometry'>;

/**
 * Between which points the middle of a line's stroke runs. The studio's own strokes lie along their lines. Those of files lie beside them, with
 * their ends within the line's length, which the outline in the file shows.
 */
export function lineStrokeEnds(
  line: Line,
  { weight, cap = line.strokeCap }: Pick<Stroke, 'weight' | 'cap'>,
): [Point, Point] {
  const [start, end] = [
    { x: 0, y: 0 },
    { x: line.width, y: line.height },
  ];
  const side = sideOfStroke(line);
  if (!side) return [start, end];
  const { x, y, length } = directionOf(line);
  const inset = cap === 'ROUND' || cap === 'SQUARE' ? Math.min(weight, length) / 2 : 0;
  const beside = (point: Point, along: number): Point => ({
    x: point.x + x * along + (side * y * weight) / 2,
    y: point.y + y * along - (side * x * weight) / 2,
  });
  return [beside(start, inset), beside(end, -inset)];
}

/** The same for the first stroke that shows, or the line itself. */
export function lineEnds(line: Line & Pick<DesignNode, 'strokes'>): [Point, Point] {
  const stroke = line.strokes.find(({ visible }) => visible);
  return lineStrokeEnds(line, stroke ?? { weight: 0 });
}

/** 1 for a stroke on the left of its line, -1 for one on the right, 0 for one along it. */
export function sideOfStroke(line: Line): number {
  const outline = geometryBounds(line.strokeGeometry);
  if (!outline) return 0;
  const { x, y } = directionOf(line);
  const [dx, dy] = [outline.x + (outline.width - line.width) / 2, outline.y + (outline.height - line.height) / 2];
  const distance = dx * y - dy * x;
  return Math.abs(distance) < 0.01 ? 0 : Math.sign(distance);
}

function directionOf({ width, height }: Line): Point & { length: number } {
  const length = Math.hypot(width, height);
  return length ? { x: width / length, y: height / length, length } : { x: 1, y: 0, length };
}

/** What the stroke covers, as files have it. */
export function lineStrokeOutline(line: Line, stroke: Stroke): GeometryPath {
  const cap = stroke.cap ?? line.strokeCap;
  const [start, end] = lineStrokeEnds(line, stroke);
  const { x, y } = directionOf(line);
  const half = stroke.weight / 2;
  /** `along` and `across` the line, in halves of the stroke. */
  const at = (point: Point, along: number, across: number) =>
    [point.x + half * (along * x + across * y), point.y + half * (along * y - across * x)] as const;
  const reach = cap === 'SQUARE' ? 1 : 0;
  const path = new GeometryBlobWriter();
  path.moveTo(...at(start, -reach, -1));
  path.lineTo(...at(end, reach, -1));
  if (cap === 'ROUND') {
    path.cubicTo(...at(end, arc, -1), ...at(end, 1, -arc), ...at(end, 1, 0));
    path.cubicTo(...at(end, 1, arc), ...at(end, arc, 1), ...at(end, 0, 1));
  } else path.lineTo(...at(end, reach, 1));
  path.lineTo(...at(start, -reach, 1));
  if (cap === 'ROUND') {
    path.cubicTo(...at(start, -arc, 1), ...at(start, -1, arc), ...at(start, -1, 0));
    path.cubicTo(...at(start, -1, -arc), ...at(start, -arc, -1), ...at(start, 0, -1));
  }
  path.close();
  return { windingRule: 'NONZERO', commandsBlob: path.toBlob() };
}

/** The handles of a quarter circle with the radius 1. */
const arc = (4 / 3) * (Math.SQRT2 - 1);
