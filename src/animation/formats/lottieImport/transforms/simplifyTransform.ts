import { rotation } from '#basics';
import { type AnimatedValue, combineAnimatedValues, isConstant, mapAnimatedValue } from '../keys/AnimatedValue';
import { isAtRest, type TransformStep } from './TransformStep';

/**
 * The same transform in as few steps as possible, in the order that a layer knows: position, rotation, scale, anchor point.
 * Steps only trade places where that changes nothing; what can't be ordered stays as it was.
 */
export function simplifyTransform(steps: readonly TransformStep[]): readonly TransformStep[] {
  let simple = joined(steps.filter((step) => !changesNothing(step)));
  for (let moves = 0; moves < 200; moves++) {
    const next = tradeOnce(simple);
    if (!next) break;
    simple = joined(next);
  }
  return simple;
}

function changesNothing({ kind, values }: TransformStep): boolean {
  return values.every((value) => isConstant(value, kind === 'scale' ? 1 : 0));
}

/** The steps with neighbours of a kind made one. */
function joined(steps: readonly TransformStep[]): TransformStep[] {
  return steps.reduce(withStep, []);
}

function withStep(steps: TransformStep[], step: TransformStep): TransformStep[] {
  const last = steps.at(-1);
  if (last?.kind !== step.kind) return [...steps, step];
  const join = step.kind === 'scale' ? multiply : add;
  const values = last.values.map((value, axis) =>
    combineAnimatedValues(value, step.values[axis] ?? value, join, step.kind !== 'scale'),
  );
  const both = { kind: step.kind, values } as TransformStep; // as many values as each had
  return changesNothing(both) ? steps.slice(0, -1) : [...steps.slice(0, -1), both];
}

const add = (a: number, b: number) => a + b;
const multiply = (a: number, b: number) => a * b;

/** The steps after the first exchange that brings them closer to a layer's order; nothing when they have it, or no exchange helps. */
function tradeOnce(steps: TransformStep[]): TransformStep[] | undefined {
  const inner = steps.findIndex(({ kind }, index) => kind === 'translate' && index > 0 && index < steps.length - 1);
  if (inner > 0) {
    const traded = tradeOutwards(steps, inner) ?? tradeInwards(steps, inner);
    if (traded) return traded;
  }
  const turned = steps.findIndex((step, index) => step.kind === 'rotate' && steps[index - 1]?.kind === 'scale');
  if (turned < 0 || !isUniform(steps[turned - 1])) return undefined;
  return exchanged(steps, turned - 1, steps[turned], steps[turned - 1]);
}

/** Moves a translation out of everything at rest around it. */
function tradeOutwards(steps: TransformStep[], index: number): TransformStep[] | undefined {
  const around = steps.slice(0, index).findLastIndex(({ kind }) => kind === 'translate') + 1;
  if (!steps.slice(around, index).every(isAtRest)) return undefined;
  const moved = moveThrough(steps[index - 1], steps[index], false);
  return moved && exchanged(steps, index - 1, moved, steps[index - 1]);
}

/** Moves a translation into everything at rest within it. */
function tradeInwards(steps: TransformStep[], index: number): TransformStep[] | undefined {
  const within = steps.slice(index + 1);
  const next = within.findIndex(({ kind }) => kind === 'translate');
  if (!within.slice(0, next < 0 ? undefined : next).every(isAtRest)) return undefined;
  const moved = moveThrough(steps[index + 1], steps[index], true);
  return moved && exchanged(steps, index, steps[index + 1], moved);
}

function exchanged(
  steps: TransformStep[],
  index: number,
  first: TransformStep,
  second: TransformStep,
): TransformStep[] {
  return [...steps.slice(0, index), first, second, ...steps.slice(index + 2)];
}

/** Whether a scale is the same in both directions at all times, so that it may trade places with a rotation. */
function isUniform({ kind, values: [x, y] }: TransformStep): boolean {
  if (kind !== 'scale' || !y || x.keys.length !== y.keys.length) return false;
  return Math.abs(x.value - y.value) < 1e-7 && x.keys.every((key, index) => isSameKey(key, y.keys[index]));
}

function isSameKey(a: AnimatedValue['keys'][number], b: AnimatedValue['keys'][number]): boolean {
  return (
    a.time === b.time && Math.abs(a.value - b.value) < 1e-7 && a.easing === b.easing && `${a.bezier}` === `${b.bezier}`
  );
}

/** The translation as it has to be on the other side of a resting rotation or scale. */
function moveThrough(step: TransformStep, translation: TransformStep, isInwards: boolean): TransformStep | undefined {
  if (translation.kind !== 'translate' || step.kind === 'skew') return undefined;
  const [x, y] = translation.values;
  if (step.kind === 'scale') {
    const factors = step.values.map(({ value }) => (isInwards ? 1 / value : value));
    if (!factors.every(Number.isFinite)) return undefined;
    const scaled = (value: AnimatedValue, factor: number) => mapAnimatedValue(value, (each) => each * factor);
    return { kind: 'translate', values: [scaled(x, factors[0]), scaled(y, factors[1])] };
  }
  const [{ value: degrees }] = step.values;
  const [cos, sin] = rotation(isInwards ? -degrees : degrees);
  try {
    return {
      kind: 'translate',
      values: [
        combineAnimatedValues(x, y, (a, b) => a * cos - b * sin),
        combineAnimatedValues(x, y, (a, b) => a * sin + b * cos),
      ],
    };
  } catch {
    return undefined; // Both coordinates move in their own time.
  }
}
