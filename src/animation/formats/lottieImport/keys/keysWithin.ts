import {
  cubicBezierAt,
  isValidBezier,
  type KeyBezier,
  type Keyframe,
  keyframeValueAt,
  solveBezierX,
  type Track,
} from '#animation/document';

/** The keys between 0 and `duration`, with new ones where a curve crosses an end: the same movement as far as it shows. */
export function keysWithin(keys: Track, duration: number): Track {
  const isWithin = ({ time }: Keyframe) => time >= 0 && time <= duration;
  if (keys.every(isWithin)) return keys;
  const keyAt = (time: number): Keyframe => ({ ...keys[0], time, value: keyframeValueAt(keys, time, 0) });
  const kept = keys.flatMap((key, index): Keyframe[] => {
    const next = keys[index + 1];
    if (!next || next.time <= 0 || key.time >= duration) return isWithin(key) ? [key] : [];
    const [start, end] = [Math.max(0, key.time), Math.min(duration, next.time)];
    const part = { ...key, time: start, value: keyAt(start).value };
    if (key.bezier && key.value !== next.value)
      part.bezier = partOfBezier(
        key.bezier,
        [start, end].map((time) => (time - key.time) / (next.time - key.time)),
      );
    return next.time > duration ? [part, { ...keyAt(duration), easing: 'linear' }] : [part];
  });
  return kept.length ? kept : [keyAt(keys[0].time < 0 ? 0 : duration)];
}

/** The curve between two moments of another, each a share of its time, stretched to a whole one. */
function partOfBezier([x1, y1, x2, y2]: KeyBezier, moments: number[]): KeyBezier {
  const [start, end] = moments.map((moment) => (moment <= 0 ? 0 : moment >= 1 ? 1 : solveBezierX(moment, x1, x2)));
  const [partX1, partX2] = partOfCurve(x1, x2, start, end);
  const [partY1, partY2] = partOfCurve(y1, y2, start, end);
  const part = [partX1, partY1, partX2, partY2];
  if (!isValidBezier(part)) throw new Error('Временная кривая Lottie превышает диапазон Vux.');
  return part;
}

/** The inner control values of one coordinate between two parameters, as shares of the way between its values there. */
function partOfCurve(a: number, b: number, start: number, end: number): [number, number] {
  const slopeAt = (t: number) => 3 * ((1 - t) ** 2 * a + 2 * (1 - t) * t * (b - a) + t * t * (1 - b));
  const way = cubicBezierAt(end, a, b) - cubicBezierAt(start, a, b);
  const third = (end - start) / 3;
  return [(slopeAt(start) * third) / way, 1 - (slopeAt(end) * third) / way];
}
