/*
 * Fits a box by turns: each letter is paired with the nearest sampled point of the path, then one
 * scale and shift are solved for those pairs, and the new fit decides the next pairing. Width and
 * height share the scale, so the box keeps its proportions. Results are kept per glyph array, for
 * the box they were computed with.
 */
import { clamp } from '#basics';
import { type Rect, rectCenter, type TextGlyph, type TextPath } from '#design/scene';
import { sampleTextPath } from './SampledTextPath';

/** The box in which the path runs right under a text's letters, which files don't say exactly. */
export function fitTextPathBox(textPath: TextPath, box: Rect, glyphs: readonly TextGlyph[]): Rect | null {
  const known = fitted.get(glyphs);
  // Boxes are compared by identity, so an equal copy is fitted again. A null fit counts as known
  // too.
  if (known?.box === box) return known.fit;
  const fit = fitBox(textPath, box, glyphs);
  fitted.set(glyphs, { box, fit });
  return fit;
}

/** It is asked for while drawing. */
const fitted = new WeakMap<readonly TextGlyph[], { box: Rect; fit: Rect | null }>();

function fitBox(textPath: TextPath, box: Rect, glyphs: readonly TextGlyph[]): Rect | null {
  const path = box.width > 0 && box.height > 0 ? sampleTextPath(textPath, box) : null;
  // Without a path the result is null; without letters the box stays as it is.
  if (!path || !glyphs.length) return path && box;
  const center = rectCenter(box);
  // Measured from the centre, so scaling leaves the centre in place and only the shift moves it.
  const points = path.points.map(({ x, y }) => ({ x: x - center.x, y: y - center.y }));
  const targets = glyphs.map(({ x, y }) => ({ x: x - center.x, y: y - center.y }));
  let fit = { scale: 1, x: 0, y: 0 };
  for (let round = 0; round < 8; round++) {
    const partners = targets.map((target) => {
      const distance = ({ x, y }: { x: number; y: number }) =>
        (fit.scale * x + fit.x - target.x) ** 2 + (fit.scale * y + fit.y - target.y) ** 2;
      return points.reduce((best, point) => (distance(point) < distance(best) ? point : best));
    });
    const next = bestScale(partners, targets, fit.scale);
    const isSettled =
      Math.abs(next.scale - fit.scale) < 0.0001 && Math.abs(next.x - fit.x) < 0.05 && Math.abs(next.y - fit.y) < 0.05;
    fit = next;
    if (isSettled) break;
  }
  const [width, height] = [box.width * fit.scale, box.height * fit.scale];
  // With x 0, width 100, scale 1.2 and shift 5, the left edge is 50 - 60 + 5 = -5.
  return { x: center.x - width / 2 + fit.x, y: center.y - height / 2 + fit.y, width, height };
}

type Points = readonly { readonly x: number; readonly y: number }[];

/** The scale and shift that bring the points closest to their targets. */
function bestScale(points: Points, targets: Points, fallback: number): { scale: number; x: number; y: number } {
  const mean = (list: Points, axis: 'x' | 'y') => list.reduce((sum, point) => sum + point[axis], 0) / list.length;
  const from = { x: mean(points, 'x'), y: mean(points, 'y') };
  const to = { x: mean(targets, 'x'), y: mean(targets, 'y') };
  let [spread, match] = [0, 0];
  for (const [index, point] of points.entries()) {
    const [dx, dy] = [point.x - from.x, point.y - from.y];
    spread += dx * dx + dy * dy;
    match += dx * (targets[index].x - to.x) + dy * (targets[index].y - to.y);
  }
  // Least squares: points at -10 and 10 with targets at -12 and 12 give 240 / 200 = 1.2. Partners
  // that coincide, as with a single letter, tell no scale, so the former one stays.
  const scale = spread > 0.000001 ? clamp(match / spread, 0.5, 2) : fallback;
  return { scale, x: to.x - scale * from.x, y: to.y - scale * from.y };
}
