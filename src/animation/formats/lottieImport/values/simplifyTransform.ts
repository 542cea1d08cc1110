import { type AnimatedValue, combineAnimatedValues, isConstant, mapAnimatedValue } from './AnimatedValue';
import { isAtRest } from './matrixOfSteps';
import type { TransformOperation } from './TransformOperation';

type Operations = readonly TransformOperation[];

/**
 * The same transform in as few steps as possible, in the order that a layer knows: position, rotation, scale, anchor point.
 * Steps only trade places where that changes nothing; what can't be ordered stays as it was.
 */
export function simplifyTransform(operations: Operations): Operations {
  let steps: TransformOperation[] = [];
  for (const operation of operations) if (!changesNothing(operation)) steps = withStep(steps, operation);
  for (let moves = 0; moves < 200; moves++) {
    const next = tradeOnce(steps);
    if (!next) break;
    steps = next.reduce<TransformOperation[]>((merged, step) => withStep(merged, step), []);
  }
  return steps;
}

function changesNothing({ kind, values }: TransformOperation): boolean {
  return values.every((value) => isConstant(value, kind === 'scale' ? 1 : 0));
}

/** The steps with one more, which joins the last where both are of a kind. */
function withStep(steps: TransformOperation[], step: TransformOperation): TransformOperation[] {
  const last = steps.at(-1);
  if (last?.kind !== step.kind) return [...steps, step];
  const join = step.kind === 'scale' ? multiply : add;
  const values = last.values.map((value, axis) =>
    combineAnimatedValues(value, step.values[axis] ?? value, join, step.kind !== 'scale'),
  );
  const joined = { kind: step.kind, values } as TransformOperation; // as many values as both had
  return changesNothing(joined) ? steps.slice(0, -1) : [...steps.slice(0, -1), joined];
}

const add = (a: number, b: number) => a + b;
const multiply = (a: number, b: number) => a * b;

/** The steps after the first exchange that brings them closer to a layer's order; nothing when they have it, or no exchange helps. */
function tradeOnce(steps: TransformOperation[]): TransformOperation[] | undefined {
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
function tradeOutwards(steps: TransformOperation[], index: number): TransformOperation[] | undefined {
  const around = steps.slice(0, index).findLastIndex(({ kind }) => kind === 'translate') + 1;
  if (!steps.slice(around, index).every(isAtRest)) return undefined;
  const moved = moveThrough(steps[index - 1], steps[index], false);
  return moved && exchanged(steps, index - 1, moved, steps[index - 1]);
}

/** Moves a translation into everything at rest within it. */
function tradeInwards(steps: TransformOperation[], index: number): TransformOperation[] | undefined {
  const within = steps.slice(index + 1);
  const next = within.findIndex(({ kind }) => kind === 'translate');
  if (!within.slice(0, next < 0 ? undefined : next).every(isAtRest)) return undefined;
  const moved = moveThrough(steps[index + 1], steps[index], true);
  return moved && exchanged(steps, index, steps[index + 1], moved);
}

function exchanged(
  steps: TransformOperation[],
  index: number,
  first: TransformOperation,
  second: TransformOperation,
): TransformOperation[] {
  return [...steps.slice(0, index), first, second, ...steps.slice(index + 2)];
}

/** Whether a scale is the same in both directions at all times, so that it may trade places with a rotation. */
function isUniform({ kind, values: [x, y] }: TransformOperation): boolean {
  if (kind !== 'scale' || !y || x.keys.length !== y.keys.length) return false;
  return Math.abs(x.value - y.value) < 1e-7 && x.keys.every((key, index) => isSameKey(key, y.keys[index]));
}

function isSameKey(a: AnimatedValue['keys'][number], b: AnimatedValue['keys'][number]): boolean {
  return (
    a.time === b.time && Math.abs(a.value - b.value) < 1e-7 && a.easing === b.easing && `${a.bezier}` === `${b.bezier}`
  );
}

/** The translation as it has to be on the other side of a resting rotation or scale. */
function moveThrough(
  step: TransformOperation,
  translation: TransformOperation,
  isInwards: boolean,
): TransformOperation | undefined {
  if (translation.kind !== 'translate' || step.kind === 'skew') return undefined;
  const [x, y] = translation.values;
  if (step.kind === 'scale') {
    const factors = step.values.map(({ value }) => (isInwards ? 1 / value : value));
    if (!factors.every(Number.isFinite)) return undefined;
    const scaled = (value: AnimatedValue, factor: number) => mapAnimatedValue(value, (each) => each * factor);
    return { kind: 'translate', values: [scaled(x, factors[0]), scaled(y, factors[1])] };
  }
  const angle = ((isInwards ? -1 : 1) * step.values[0].value * Math.PI) / 180;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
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
