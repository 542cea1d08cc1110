/*
 * Reads a Lottie transform as a list of steps, and its opacity apart from them. Missing properties
 * take neutral values, so an absent transform still gives steps, which change nothing.
 */
import { isRecord } from '#basics';
import { type AnimatedValue, isConstant, mapAnimatedValue, negatedValue } from '../keys/AnimatedValue';
import { readLottieProperty } from '../keys/readLottieProperty';
import type { LottieScope } from '../LottieReading';
import type { TransformStep } from './TransformStep';

/** The steps of a layer's or a group's transform. */
export function readLottieTransform(scope: LottieScope, transform: unknown = {}): TransformStep[] {
  if (!isRecord(transform)) throw new Error('Некорректная трансформация Lottie.');
  const read = (property: unknown, component: number, fallback: number) =>
    readLottieProperty(scope, property, component, fallback);
  // Any turn out of the plane is refused, even one that only its keys bring about.
  const isZero = (name: string) => isConstant(read(transform[name], 0, 0), 0);
  if (!['rx', 'ry', 'or'].every(isZero)) throw new Error(noCounterpart);
  const skew: [AnimatedValue, AnimatedValue] = [read(transform.sk, 0, 0), read(transform.sa, 0, 0)];
  // With a constant amount of zero the axis has no effect, so the step is dropped even if the axis
  // moves.
  const isSkewed = !isConstant(skew[0], 0);
  if (isSkewed && !skew.every((value) => isConstant(value))) throw new Error(noCounterpart);

  const { p, a, s } = transform;
  const share = (component: number) => mapAnimatedValue(read(s, component, 100), (percent) => percent / 100);
  // A split position keeps x and y as properties of their own; otherwise both are components of
  // one.
  const position: [AnimatedValue, AnimatedValue] =
    isRecord(p) && p.s === true ? [read(p.x, 0, 0), read(p.y, 0, 0)] : [read(p, 0, 0), read(p, 1, 0)];
  // The last step acts first. With anchor 10, scale 200 % and position 50, a point at 15 goes to
  // 5, then 10, then 60.
  return [
    { kind: 'translate', values: position },
    { kind: 'rotate', values: [read(transform.r ?? transform.rz, 0, 0)] },
    ...(isSkewed ? [{ kind: 'skew', values: skew } as const] : []),
    { kind: 'scale', values: [share(0), share(1)] },
    { kind: 'translate', values: [negatedValue(read(a, 0, 0)), negatedValue(read(a, 1, 0))] },
  ];
}

const noCounterpart = 'Skew и 3D-поворот не имеют точного соответствия в Vux.';

/** In percent. */
export function readLottieOpacity(scope: LottieScope, transform: unknown): AnimatedValue {
  return readLottieProperty(scope, isRecord(transform) ? transform.o : undefined, 0, 100);
}
