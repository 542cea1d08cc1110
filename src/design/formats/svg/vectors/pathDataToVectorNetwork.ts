import { type Affine, identity, type PathPoint, type Subpath } from '#basics';
import { type Point, roundTo, type VectorNetwork, type VectorSegment, type WindingRule } from '#design/scene';
import { parseSvgPathData } from '#svg';

/** The outline that SVG path data draws; without any points where the data can't be read. */
export function pathDataToVectorNetwork(
  pathData: string,
  windingRule: WindingRule | 'NONE' = 'NONZERO',
  options: { readonly includeOpenRegions?: boolean } = {},
): VectorNetwork {
  const contours = readPathContours(pathData);
  return contoursToVectorNetwork(contours, { windingRule, ...options });
}

/** None where the data can't be read. */
export function readPathContours(pathData: string): readonly Subpath[] {
  try {
    return parseSvgPathData(pathData, { mostPoints: 1_000_000, mostContours: 1_000_000 });
  } catch {
    return [];
  }
}

export interface NetworkOptions {
  /** "NONE" for a mere line, which surrounds nothing. */
  readonly windingRule: WindingRule | 'NONE';
  /** Whether lines that aren't closed surround something too. */
  readonly includeOpenRegions?: boolean;
  readonly transform?: Affine;
  /** To which points and handles are rounded; null for none. */
  readonly decimals?: number | null;
}

/** How far anything may lie from its origin. Larger numbers would overflow sooner or later, and then the design couldn't be saved. */
export const farthest = 1e9;

export function isWithinReach(...values: readonly number[]): boolean {
  return values.every((value) => Math.abs(value) <= farthest);
}

/** Contours in one network, which meet where they have the very same point; without any points where one is out of reach. */
export function contoursToVectorNetwork(
  contours: readonly Subpath[],
  { windingRule, includeOpenRegions = false, transform = identity, decimals = null }: NetworkOptions,
): VectorNetwork {
  const vertices: Point[] = [];
  const segments: VectorSegment[] = [];
  const loops: number[][] = [];
  const round = (value: number) => roundTo(value, decimals);
  const vertexAt = createVertexFinder(vertices);
  const [a, b, c, d, e, f] = transform;
  const tangent = (x = 0, y = 0): Point => (x || y ? { x: round(a * x + c * y), y: round(b * x + d * y) } : noTangent);
  const placeOf = ({ x, y }: PathPoint): Point => ({ x: round(a * x + c * y + e), y: round(b * x + d * y + f) });
  const connect = (start: number, end: number, { outX, outY }: PathPoint, { inX, inY }: PathPoint): number =>
    segments.push({ start, end, tangentStart: tangent(outX, outY), tangentEnd: tangent(inX, inY) }) - 1;

  for (const { points, closed } of contours) {
    if (points.length < 2) continue;
    const loop: number[] = [];
    const corner = placeOf(points[0]);
    const first = vertexAt(corner);
    if (points.every((point) => isDot(points[0], point))) {
      connect(first, vertexAt({ ...corner, x: corner.x + dotLength }), straight, straight);
      continue;
    }
    let previous = first;
    for (let k = 1; k < points.length; k++) {
      const place = placeOf(points[k]);
      const isBack = closed && k === points.length - 1 && k > 1 && isSamePlace(vertices[first], place);
      const next = isBack ? first : vertexAt(place);
      loop.push(connect(previous, next, points[k - 1], points[k]));
      previous = next;
    }
    if (closed && previous !== first) loop.push(connect(previous, first, straight, straight));
    if (closed || includeOpenRegions) loops.push(loop);
  }
  const isPlaced =
    vertices.every(isNear) &&
    segments.every(({ tangentStart, tangentEnd }) => isNear(tangentStart) && isNear(tangentEnd));
  if (!isPlaced) return { vertices: [], segments: [], regions: [] };
  return { vertices, segments, regions: loops.length && windingRule !== 'NONE' ? [{ windingRule, loops }] : [] };
}

const noTangent: Point = { x: 0, y: 0 };
const straight: PathPoint = noTangent;

/** A line that stays where it is shows as its round or square ends, which only lines with two ends have here. */
const dotLength = 0.01;

function isDot({ x, y }: PathPoint, { x: otherX, y: otherY, inX, inY, outX, outY }: PathPoint): boolean {
  return x === otherX && y === otherY && !(inX || inY || outX || outY);
}

const isNear = ({ x, y }: Point) => Math.abs(x) <= farthest && Math.abs(y) <= farthest;

/** A last point that misses the first by no more is the first. */
function isSamePlace(vertex: Point, { x, y }: Point): boolean {
  return Math.abs(vertex.x - x) <= 0.001 && Math.abs(vertex.y - y) <= 0.001;
}

/** Finds the vertex with the very same place, or adds this one. */
function createVertexFinder(vertices: Point[]): (place: Point) => number {
  const columns = new Map<number, Map<number, number>>();
  return (place) => {
    const { x, y } = place;
    // A few are looked through before so many maps are made.
    if (vertices.length < 20) {
      const index = vertices.findIndex((vertex) => vertex.x === x && vertex.y === y);
      return index < 0 ? vertices.push(place) - 1 : index;
    }
    if (!columns.size) vertices.forEach(note);
    const index = columns.get(x)?.get(y);
    if (index !== undefined) return index;
    note(place, vertices.length);
    return vertices.push(place) - 1;
  };

  function note({ x, y }: Point, index: number): void {
    const column = columns.get(x);
    if (column) column.set(y, index);
    else columns.set(x, new Map([[y, index]]));
  }
}
