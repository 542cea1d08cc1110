import type { ShapeItem } from '../lottie/LottieDocument';

/** How many points Telegram's player takes for one paint. Of more it draws nothing, and a corner of a stroke takes up twice as much as one of a fill. */
const mostPoints: Partial<Record<ShapeItem['ty'], number>> = { fl: 10_900, gf: 10_900, st: 5400, gs: 5400 };

/** Whether some of these shapes would be missing in Telegram. */
export function isTooDense(items: readonly ShapeItem[]): boolean {
  const points = countPoints(items);
  return items.some((item) => (item.ty === 'gr' ? isTooDense(item.it) : points > (mostPoints[item.ty] ?? Infinity)));
}

/** Each contour counts as one more. */
function countPoints(items: readonly ShapeItem[]): number {
  return items.reduce((sum, item) => {
    if (item.ty === 'gr') return sum + countPoints(item.it);
    if (item.ty !== 'sh') return sum;
    const { ks } = item;
    const [contour] = ks.a === 0 ? [ks.k] : ks.k[0].s;
    return sum + contour.v.length + 1;
  }, 0);
}
