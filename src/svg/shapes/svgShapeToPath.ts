/*
 * Writes basic shapes as path data through a table of one writer per tag. isSvgShape asks the same
 * table, and svgShapeToPath looks the tag up unchecked, so it may only be called for elements that
 * isSvgShape accepts. Lengths go through a reader that the caller can replace; the points of
 * polylines and polygons don't.
 */
import type { PreservedSvgElement } from '../artwork/PreservedSvgElement';
import { parseSvgLength, parseSvgLengths } from '../style/parseSvgLength';

export function isSvgShape({ tag }: PreservedSvgElement): boolean {
  return Object.hasOwn(shapes, tag);
}

/** The outline of a basic shape as path data, empty when it has no extent. */
export function svgShapeToPath(
  { tag, attrs }: PreservedSvgElement,
  readLength: (text: string) => number | undefined = parseSvgLength,
): string {
  // An empty attribute counts as missing, so the defaults in the table apply to it.
  const length = (name: string) => (attrs[name] ? readLength(attrs[name]) : undefined);
  return shapes[tag](length, attrs);
}

type Length = (name: string) => number | undefined;

const shapes: Record<string, (length: Length, attrs: PreservedSvgElement['attrs']) => string> = {
  path: (_, { d = '' }) => d,
  rect: (length) => {
    const [x, y, width, height] = ['x', 'y', 'width', 'height'].map((name) => length(name) ?? 0);
    if (width <= 0 || height <= 0) return '';
    // A missing radius follows the other one, and neither exceeds half its side: width 10 with rx
    // 8 gives 5. A radius of 0 isn't missing and makes the corners square.
    const radiusX = Math.min(width / 2, length('rx') ?? length('ry') ?? 0);
    const radiusY = Math.min(height / 2, length('ry') ?? length('rx') ?? 0);
    const [right, bottom] = [x + width, y + height];
    if (!(radiusX > 0 && radiusY > 0)) return `M${x} ${y}H${right}V${bottom}H${x}Z`;
    const cornerTo = (cornerX: number, cornerY: number) => `A${radiusX} ${radiusY} 0 0 1 ${cornerX} ${cornerY}`;
    return [
      `M${x + radiusX} ${y}H${right - radiusX}${cornerTo(right, y + radiusY)}`,
      `V${bottom - radiusY}${cornerTo(right - radiusX, bottom)}`,
      `H${x + radiusX}${cornerTo(x, bottom - radiusY)}V${y + radiusY}${cornerTo(x + radiusX, y)}Z`,
    ].join('');
  },
  circle: (length) => ellipsePath(length, length('r') ?? 0, length('r') ?? 0),
  ellipse: (length) => ellipsePath(length, length('rx') ?? length('ry') ?? 0, length('ry') ?? length('rx') ?? 0),
  line: (length) => `M${length('x1') ?? 0} ${length('y1') ?? 0}L${length('x2') ?? 0} ${length('y2') ?? 0}`,
  polyline: (_, { points }) => polylinePath(points),
  polygon: (_, { points }) => `${polylinePath(points)}Z`,
};

function ellipsePath(length: Length, radiusX: number, radiusY: number): string {
  if (!(radiusX > 0 && radiusY > 0)) return '';
  const [x, y] = [length('cx') ?? 0, length('cy') ?? 0];
  // Two half turns, because an arc that ends where it starts draws nothing. With cx 5, cy 5 and r
  // 2 the path goes from 7,5 to 3,5 and back.
  const halfTo = (end: number) => `A${radiusX} ${radiusY} 0 0 1 ${end} ${y}`;
  return `M${x + radiusX} ${y}${halfTo(x - radiusX)}${halfTo(x + radiusX)}Z`;
}

function polylinePath(points = ''): string {
  const numbers = parseSvgLengths(points);
  // Two points are the least, so an absent list throws as well.
  if (numbers.length < 4 || numbers.length % 2) throw new Error('SVG polygon has an invalid points list.');
  // Pairs behind the first one are read as lines: "0,0 4,0 4,4" becomes "M0 0 4 0 4 4".
  return `M${numbers.join(' ')}`;
}
