import { type AnimatedValue, isConstant } from '../keys/AnimatedValue';

/** One step of a transform. In a list the last step acts first. */
export type TransformStep =
  | { kind: 'translate' | 'scale'; values: [x: AnimatedValue, y: AnimatedValue] }
  /** Degrees. */
  | { kind: 'rotate'; values: [AnimatedValue] }
  /** Degrees; at rest, because no layer can do it by itself. */
  | { kind: 'skew'; values: [amount: AnimatedValue, axis: AnimatedValue] };

export function isAtRest({ values }: TransformStep): boolean {
  return values.every((value) => isConstant(value));
}
