import { type Cubic, contourCubics, splitCubic } from '#basics';
import type { PathItem, ShapeItem } from '../lottie/LottieDocument';

/** How many curves Telegram's player takes for one paint. Of more it draws nothing, or covers the whole sticker with them. A stroke has two sides. */
const mostCurves: Partial<Record<ShapeItem['ty'], number>> = { fl: 10_900, gf: 10_900, st: 5400, gs: 5400 };

/** Whether some of these shapes would be missing in Telegram. */
export function isTooDense(items: readonly ShapeItem[]): boolean {
  const paths = allPaths(items);
  return items.some((item) => {
    if (item.ty === 'gr') return isTooDense(item.it);
    const most = mostCurves[item.ty];
    return most !== undefined && countCurves(paths, item.ty === 'st' || item.ty === 'gs') > most;
  });
}

function allPaths(items: readonly ShapeItem[]): PathItem[] {
  return items.flatMap((item) => {
    if (item.ty === 'gr') return allPaths(item.it);
    return item.ty === 'sh' ? [item] : [];
  });
}

/** Each contour counts as one more, and the two round ends of an open stroke as two. */
function countCurves(paths: readonly PathItem[], isStroke: boolean): number {
  return paths.reduce((sum, { ks }) => {
    const [contour] = ks.a === 0 ? [ks.k] : ks.k[0].s;
    if (!isStroke) return sum + contour.v.length + 1;
    return contourCubics(contour).reduce((count, curve) => count + strokedCurves(curve), sum + (contour.c ? 1 : 2));
  }, 0);
}

/** The player splits a curve that bends before it draws beside it. */
function strokedCurves(curve: Cubic, splitsLeft = 5): number {
  if (!splitsLeft || !bends(curve)) return 1;
  const [before, after] = splitCubic(curve, 0.5);
  return strokedCurves(before, splitsLeft - 1) + strokedCurves(after, splitsLeft - 1);
}

/** Whether the curve turns by an eighth of a half turn or more at one of its handles. A quarter of a circle, split once, lies on that very edge. */
function bends([start, ...others]: Cubic): boolean {
  let [x, y] = start;
  let direction: number | undefined;
  return others.some(([nextX, nextY]) => {
    const [dx, dy] = [nextX - x, nextY - y];
    if (!dx && !dy) return false;
    const turn = direction === undefined ? 0 : Math.abs(Math.atan2(dy, dx) - direction);
    direction = Math.atan2(dy, dx);
    [x, y] = [nextX, nextY];
    return Math.min(turn, 2 * Math.PI - turn) > Math.PI / 8.2;
  });
}
