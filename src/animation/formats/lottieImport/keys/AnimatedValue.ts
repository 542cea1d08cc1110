import type { Track } from '#animation/document';

/** A number that may change in time. Without keys it rests. */
export interface AnimatedValue {
  value: number;
  /** By time, in seconds of the composition that holds the layer. */
  keys: Track;
}

export function restingValue(value: number): AnimatedValue {
  return { value, keys: [] };
}

/** Whether the value is the same at all times. */
export function isConstant({ value, keys }: AnimatedValue, expected = value): boolean {
  return Math.abs(value - expected) < 1e-7 && keys.every((key) => Math.abs(key.value - expected) < 1e-7);
}

export function mapAnimatedValue({ value, keys }: AnimatedValue, change: (value: number) => number): AnimatedValue {
  return { value: change(value), keys: keys.map((key) => ({ ...key, value: change(key.value) })) };
}

export function negatedValue(value: AnimatedValue): AnimatedValue {
  return mapAnimatedValue(value, (each) => (each ? -each : 0));
}

/** Two values joined at every time. Both may move only where they move alike, or the result would be another curve. */
export function combineAnimatedValues(
  a: AnimatedValue,
  b: AnimatedValue,
  join: (a: number, b: number) => number,
  isLinear = true,
): AnimatedValue {
  // Where only one axis of a scale moves, the other one has the same keys and rests all the same.
  if (isConstant(b)) return mapAnimatedValue(a, (value) => join(value, b.value));
  if (isConstant(a)) return mapAnimatedValue(b, (value) => join(a.value, value));
  if (!isLinear || !moveAlike(a.keys, b.keys))
    throw new Error('Независимые анимированные трансформации группы требуют преобразования; они не будут приближены.');
  return {
    value: join(a.value, b.value),
    keys: a.keys.map((key, index) => ({ ...key, value: join(key.value, b.keys[index].value) })),
  };
}

function moveAlike(a: Track, b: Track): boolean {
  return (
    a.length === b.length &&
    a.every(({ time, easing, bezier }, index) => {
      const other = b[index];
      return time === other.time && easing === other.easing && `${bezier}` === `${other.bezier}`;
    })
  );
}
