import type { Draft, PathPoint } from '#basics';

// Outlines lie in a box of about 100 × 100 around (0, 0). Angles are radians, clockwise from the right.

/** Corners without curves, written like the points of an SVG polygon: "0,-50 40,0 0,50". */
export function straightPoints(corners: string): PathPoint[] {
  return pairs(corners).map(([x, y]) => ({ x, y }));
}

/** A start and then, for every curve, its two control points and its end, all written in the same way. Back at its start the outline closes smoothly. */
export function bezierOutlinePoints(outline: string): PathPoint[] {
  const [[startX, startY], ...curves] = pairs(outline);
  const points: Draft<PathPoint>[] = [{ x: startX, y: startY }];
  for (let k = 0; k < curves.length; k += 3) {
    const [[outX, outY], [inX, inY], [x, y]] = curves.slice(k, k + 3);
    const from = points[points.length - 1];
    from.outX = outX - from.x;
    from.outY = outY - from.y;
    points.push({ x, y, inX: inX - x, inY: inY - y });
  }
  const [first, last] = [points[0], points[points.length - 1]];
  if (last.x !== first.x || last.y !== first.y) return points;
  return [{ ...first, inX: last.inX ?? 0, inY: last.inY ?? 0 }, ...points.slice(1, -1)];
}

export function polarPoint(radius: number, angle: number): PathPoint {
  return { x: radius * Math.cos(angle), y: radius * Math.sin(angle) };
}

export function regularPolygonPoints(corners: number, firstAngle = -Math.PI / 2): PathPoint[] {
  return pointsOf(corners, (k) => polarPoint(50, firstAngle + (k * 2 * Math.PI) / corners));
}

/** A star of so many rays, whose inner corners lie at the radius `inner`. */
export function starburstPoints(rays: number, inner: number): PathPoint[] {
  return pointsOf(2 * rays, (k) => polarPoint(k % 2 ? inner : 50, -Math.PI / 2 + (k * Math.PI) / rays));
}

export function ellipseArcPoints(from: number, to: number, radiusX = 50, radiusY = radiusX): PathPoint[] {
  const segments = Math.ceil(Math.abs(to - from) / (Math.PI / 2));
  const step = (to - from) / segments;
  const handle = (4 / 3) * Math.tan(step / 4);
  const points = pointsOf(segments + 1, (k) => {
    const [cos, sin] = [Math.cos(from + k * step), Math.sin(from + k * step)];
    return smoothPoint(radiusX * cos, radiusY * sin, -radiusX * sin * handle, radiusY * cos * handle);
  });
  return withPlainEnds(points);
}

export function rotatedPoints(points: readonly PathPoint[], degrees: number): PathPoint[] {
  const angle = (degrees * Math.PI) / 180;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return points.map(({ x, y, inX = 0, inY = 0, outX = 0, outY = 0 }) => ({
    x: x * cos - y * sin,
    y: x * sin + y * cos,
    inX: inX * cos - inY * sin,
    inY: inX * sin + inY * cos,
    outX: outX * cos - outY * sin,
    outY: outX * sin + outY * cos,
  }));
}

/** A flower whose petals reach from the radius 50 down to 50 − 2 × `depth`. */
export function petalPoints(petals: number, depth: number): PathPoint[] {
  const count = 8 * petals;
  const step = (2 * Math.PI) / count;
  return pointsOf(count, (k) => {
    const wave = petals * k * step;
    const radius = 50 - depth + depth * Math.cos(wave);
    return polarCurvePoint(radius, k * step - Math.PI / 2, -depth * petals * Math.sin(wave), step);
  });
}

/** Two turns and a quarter, from the radius 4 out to 50. */
export function spiralPoints(): PathPoint[] {
  const turn = 4.5 * Math.PI;
  const step = turn / 32;
  const growth = 46 / turn;
  const points = pointsOf(33, (k) => polarCurvePoint(4 + growth * k * step, k * step, growth, step));
  return withPlainEnds(points);
}

function pairs(text: string): [number, number][] {
  return text.split(/\s+/).map((pair) => {
    const [x, y] = pair.split(',').map(Number);
    return [x, y];
  });
}

function pointsOf(count: number, pointAt: (k: number) => PathPoint): PathPoint[] {
  return Array.from({ length: count }, (_, k) => pointAt(k));
}

/** A vertex through which the outline runs without a corner. */
function smoothPoint(x: number, y: number, handleX: number, handleY: number): PathPoint {
  return { x, y, inX: -handleX, inY: -handleY, outX: handleX, outY: handleY };
}

/** A vertex of a curve whose radius grows by `growth` to the radian, and whose vertices are `step` radians apart. */
function polarCurvePoint(radius: number, angle: number, growth: number, step: number): PathPoint {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const handle = step / 3;
  return smoothPoint(
    radius * cos,
    radius * sin,
    (growth * cos - radius * sin) * handle,
    (growth * sin + radius * cos) * handle,
  );
}

/** An open line needs no handle before its start and none after its end. */
function withPlainEnds(points: readonly PathPoint[]): PathPoint[] {
  const last = points.length - 1;
  return points.map((point, k) => ({
    ...point,
    ...(k === 0 && { inX: 0, inY: 0 }),
    ...(k === last && { outX: 0, outY: 0 }),
  }));
}
