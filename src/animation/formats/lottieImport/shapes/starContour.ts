/*
 * Places points evenly around a circle, or alternately on two circles for a star, and gives each
 * handles along the tangent. The handles are relative to their point.
 */
import { radians, type Subpath } from '#basics';
import type { LottieRecord } from '../file/lottieValues';
import { staticNumber } from '../keys/staticValue';

/** The contour of a star or a polygon around (0, 0), with its points rounded as the file says. */
export function starContour(shape: LottieRecord): Subpath {
  const read = (name: string, fallback?: number) => staticNumber(shape[name], 'геометрии контура', fallback);
  const isStar = shape.sy === 1;
  const count = Math.min(1000, Math.floor(read('pt'))) * (isStar ? 2 : 1);
  // Written as a negation so that NaN is refused too.
  if (!(count >= 3)) throw new Error('Некорректный контур Lottie.');
  const outer = { radius: read('or'), roundness: read('os', 0) / 100 };
  const inner = isStar ? { radius: read('ir'), roundness: read('is', 0) / 100 } : outer;
  // Angle 0 points right, so a quarter turn back puts the first point at the top.
  const turn = radians(read('r', 0) - 90);
  const points = Array.from({ length: count }, (_, k) => {
    const { radius, roundness } = k % 2 ? inner : outer;
    const angle = turn + (k * 2 * Math.PI) / count;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    // A square of radius 100 and full roundness gets handles of 2π · 100 / 16, about 39.3.
    const handle = ((2 * Math.PI * radius) / (count * (isStar ? 2 : 4))) * roundness;
    return {
      x: cos * radius,
      y: sin * radius,
      inX: sin * handle,
      inY: -cos * handle,
      outX: -sin * handle,
      outY: cos * handle,
    };
  });
  return { points, closed: true };
}
