/*
 * Builds a closed outline around the letters on a path by walking the covered stretch in even
 * steps. Each letter is first projected onto the path, which gives its place and its upward
 * direction; coveredRange then picks the stretch, and each step takes its side from the nearest
 * letter.
 */
import type { Rect, TextGlyph, TextPath } from '#design/scene';
import { projectOntoTextPath, type SampledTextPath, sampleTextPath } from './SampledTextPath';

/** The outline of the ribbon that a text covers along its path: x and y by turns. */
export function textPathBand(textPath: TextPath, box: Rect, glyphs: readonly TextGlyph[]): number[] | null {
  const path = glyphs.length ? sampleTextPath(textPath, box) : null;
  const em = Math.max(0, ...glyphs.map(({ fontSize = 0 }) => fontSize));
  if (!path || !(em > 0)) return null;
  const letters = glyphs.map((glyph) => {
    const { rotation = 0 } = glyph;
    return { s: projectOntoTextPath(path, glyph).s, up: { x: -Math.sin(rotation), y: -Math.cos(rotation) } };
  });
  const [from, to] = coveredRange(
    path,
    letters.map(({ s }) => s),
  );
  const start = from - 0.3 * em;
  // Never longer than the path, or the ribbon would overlap itself on a closed one.
  const length = Math.min(path.length, to + 0.3 * em - start);
  const outer: number[] = [];
  const inner: number[][] = [];
  for (let step = 0; step <= bandSteps; step++) {
    const { x, y, tx, ty, s } = path.at(start + (length * step) / bandSteps);
    const distance = (other: number) => {
      const gap = Math.abs(other - s);
      return path.closed ? Math.min(gap, path.length - gap) : gap;
    };
    const { up } = letters.reduce((best, letter) => (distance(letter.s) < distance(best.s) ? letter : best));
    // Turns the normal to the side where the letters stand: on a line to the right with upright
    // letters the dot product is -1, so the normal points up, to negative y.
    const side = -ty * up.x + tx * up.y < 0 ? -1 : 1;
    const [nx, ny] = [-ty * side * em, tx * side * em];
    outer.push(x + 0.72 * nx, y + 0.72 * ny);
    inner.push([x - 0.14 * nx, y - 0.14 * ny]);
  }
  // The inner edge runs backwards, so that both edges form one loop.
  return [...outer, ...inner.reverse().flat()];
}

const bandSteps = 48;

/** On a closed path all but the widest gap between letters. */
function coveredRange({ closed, length }: SampledTextPath, places: readonly number[]): [number, number] {
  const sorted = [...places].sort((one, other) => one - other);
  const last = sorted[sorted.length - 1];
  if (!closed || sorted.length < 2) return [sorted[0], last];
  // The last gap runs over the start of the path. Places 10, 20 and 90 on a length of 100 give
  // gaps of 10, 70 and 20, so the range is 90 to 120.
  const gaps = sorted.map((place, index) => (sorted[index + 1] ?? sorted[0] + length) - place);
  const widest = gaps.indexOf(Math.max(...gaps));
  const start = sorted[(widest + 1) % sorted.length];
  return [start, start + length - gaps[widest]];
}
