import { clamp, type PathPoint } from '#basics';

/** The fewest of the points whose joined line strays at most `tolerance` from the whole line (Douglas–Peucker). */
export function simplifyPolyline(points: readonly PathPoint[], tolerance = 1.4): PathPoint[] {
  const line = points.filter(({ x, y }) => Number.isFinite(x) && Number.isFinite(y));
  if (line.length < 3) return line.map(({ x, y }) => ({ x, y }));
  const kept = new Set([0, line.length - 1]);
  const ranges: [from: number, to: number][] = [[0, line.length - 1]];
  for (let range = ranges.pop(); range; range = ranges.pop()) {
    const [from, to] = range;
    let [farthest, distance] = [from, tolerance * tolerance];
    for (let k = from + 1; k < to; k++) {
      const squared = squaredDistance(line[k], line[from], line[to]);
      if (squared > distance) [farthest, distance] = [k, squared];
    }
    if (farthest === from) continue;
    kept.add(farthest);
    ranges.push([from, farthest], [farthest, to]);
  }
  return line.filter((_, k) => kept.has(k)).map(({ x, y }) => ({ x, y }));
}

/** From a point to the nearest point of the segment between `start` and `end`. */
function squaredDistance(point: PathPoint, start: PathPoint, end: PathPoint): number {
  const [dx, dy] = [end.x - start.x, end.y - start.y];
  const [px, py] = [point.x - start.x, point.y - start.y];
  const length = dx * dx + dy * dy;
  const along = length ? clamp((px * dx + py * dy) / length, 0, 1) : 0;
  return (px - along * dx) ** 2 + (py - along * dy) ** 2;
}
