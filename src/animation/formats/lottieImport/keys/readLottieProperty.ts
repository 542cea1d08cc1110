/*
 * Reads one component of a Lottie property into a value with keys in seconds. A property without
 * keys rests; keys are checked and converted one after another, then cut to the length of the
 * target composition. Each key needs its neighbours: the previous one may hold its value, and the
 * next one tells where its curve ends. What can't be kept exactly throws.
 */
import { isValidBezier, type KeyBezier, type Keyframe, keysWithin } from '#animation/document';
import { isRecord } from '#basics';
import { lottieImportLimits } from '../file/lottieImportLimits';
import { isSameNumber, type LottieRecord, lottieArray, lottieNumber } from '../file/lottieValues';
import type { LottieScope } from '../LottieReading';
import { type AnimatedValue, restingValue } from './AnimatedValue';
import { bendsBetween } from './bendsBetween';

/** One component of a property: a position's x is its component 0. */
export function readLottieProperty(
  scope: LottieScope,
  property: unknown,
  component: number,
  fallback: number,
): AnimatedValue {
  if (property === undefined) return restingValue(fallback);
  if (!isRecord(property)) throw new Error('Некорректное свойство Lottie.');
  if (typeof property.x === 'string') throw new Error('Выражения Lottie не выполняются и не импортируются.');
  if (!isKeyed(property)) return restingValue(lottieNumber(componentOf(property.k, component)));
  // Cutting comes after reading, because a key outside the composition still shapes the curve that
  // enters it.
  const keys = keysWithin(readKeys(scope, lottieArray(property.k, 'keyframes'), component), scope.target.duration);
  return { value: keys[0].value, keys };
}

/** Some writers leave the mark out and only list keys. */
export function isKeyed({ a, k }: LottieRecord): boolean {
  return a === 1 || (Array.isArray(k) && isRecord(k[0]));
}

function componentOf(value: unknown, component: number): unknown {
  // A short list lends its first entry to the other components, so an easing with `x: [0.6]`
  // serves both x and y.
  return Array.isArray(value) ? (value[component] ?? value[0]) : value;
}

function readKeys({ reading, offset }: LottieScope, keys: unknown[], component: number): Keyframe[] {
  if (!keys.length || keys.length > lottieImportLimits.keys) throw new Error('Некорректное количество ключей Lottie.');
  reading.count('keys', keys.length);
  let previous: { time: number; end: unknown } = { time: -Infinity, end: undefined };
  return keys.map((key, index): Keyframe => {
    if (!isRecord(key)) throw new Error('Некорректный ключ Lottie.');
    // With an offset of 15 and 30 frames a second, frame 45 becomes 1 second.
    const time = (lottieNumber(key.t) - offset) / reading.fps;
    // Times must strictly rise; `-Infinity` lets the first key lie anywhere, even before 0.
    if (time <= previous.time) throw new Error('Ключи Lottie выходят за таймлайн или повторяются.');
    // A key may leave out `s` and start where the previous one ended: after `{ t: 0, s: [10], e:
    // [50] }`, the key `{ t: 30 }` reads as 50. With neither, the number check throws.
    const value = lottieNumber(componentOf(key.s ?? previous.end, component));
    const next = keys[index + 1];
    if (next !== undefined && key.h !== 1 && bendsBetween(key, next))
      throw new Error('Пространственная кривая движения требует отдельного преобразования.');
    previous = { time, end: key.e };
    // The finished project gives every key its id.
    const read: Keyframe = { id: '', time, value, easing: key.h === 1 ? 'hold' : 'linear' };
    if (key.h === 1 || next === undefined) return read;
    // A key that ends at 50 while the next starts at 80 would jump, which a curve between two keys
    // can't show.
    if (isRecord(next) && endsElsewhere(key, next, component))
      throw new Error('Разрыв значений Lottie без Hold пока не поддерживается.');
    const end = isRecord(next) && next.s !== undefined ? next.s : key.e;
    // Judged for this component alone: when x moves and y stays, y may drop a curve that x must
    // keep.
    const isResting = end !== undefined && isSameNumber(lottieNumber(componentOf(end, component)), value);
    const bezier = readBezier(key, component, isResting);
    return bezier ? { ...read, bezier } : read;
  });
}

function endsElsewhere({ e }: LottieRecord, { s }: LottieRecord, component: number): boolean {
  if (e === undefined || s === undefined) return false;
  return !isSameNumber(lottieNumber(componentOf(e, component)), lottieNumber(componentOf(s, component)));
}

/** A value that rests until the next key needs no easing, and so may have one that the studio doesn't know. */
function readBezier({ o, i }: LottieRecord, component: number, isResting: boolean): KeyBezier | undefined {
  if (o === undefined && i === undefined) return undefined;
  if (!isRecord(o) || !isRecord(i)) {
    if (isResting) return undefined;
    throw new Error('Неполная временная кривая Lottie.');
  }
  const bezier = [o.x, o.y, i.x, i.y].map((value) => lottieNumber(componentOf(value, component)));
  if (!isValidBezier(bezier) && isResting) return undefined;
  if (!isValidBezier(bezier)) throw new Error('Временная кривая Lottie превышает диапазон Vux.');
  return bezier;
}
