import type { AepParameterKind } from '../project/AepProjectData';
import type { AepEffectParameter, AepEffectSource } from './AepEffectSource';

/**
 * Hands out an effect's parameters by number, each once, and refuses those that the file defines as something else.
 * What nobody has asked for in the end is a parameter that the studio doesn't know, and must be as it was at the start.
 */
export interface ParameterReader {
  has(number: number): boolean;
  /** Whether the file says that the parameter is of that kind. */
  isKind(number: number, kind: AepParameterKind): boolean;
  /** An absent parameter reads as `fallback`, and fails without one. */
  read(number: number, fallback?: number, dimensions?: number): AepEffectParameter;
  /** A single number without keys, one of `allowed` when given. */
  setting(number: number, allowed?: readonly number[], fallback?: number): number;
  /** Red, green and blue from 0 to 1. */
  color(number: number): number[];
  /** Settings in a form of the effect's own; nothing when nobody has changed them. */
  record(number: number): Uint8Array | undefined;
  /** Drops parameters that change nothing here, as long as they have no keys. */
  ignore(numbers: readonly number[]): void;
  /** Says that the studio doesn't have what the parameter is set to. */
  refuse(number: number): never;
  finish(): void;
}

export function createParameterReader({ matchName, parameters }: AepEffectSource): ParameterReader {
  const left = new Map(parameters);
  const nameOf = (number: number) => `${matchName}-${String(number).padStart(4, '0')}`;

  /** `kind` is what the studio takes the parameter for. */
  function take(number: number, dimensions: number, fallback?: number, kind?: AepParameterKind): AepEffectParameter {
    const name = nameOf(number);
    const known = left.get(name);
    if (kind && known?.definition && known.definition.kind !== kind)
      throw new Error(`Файл описывает иначе, чем студия, параметр ${name}`);
    const isAbsent = !known?.value.length && fallback !== undefined;
    const parameter = isAbsent ? staticParameter(fallback) : known;
    if (parameter?.value.length !== dimensions || !parameter.value.every(Number.isFinite))
      throw new Error(`Не удалось прочитать параметр ${name}`);
    left.delete(name);
    return parameter;
  }

  function drop(name: string): void {
    if (left.get(name)?.animated) throw new Error(`Неподдерживаемая анимация параметра ${name}`);
    left.delete(name);
  }

  const reader: ParameterReader = {
    has: (number) => left.has(nameOf(number)),
    isKind: (number, kind) => left.get(nameOf(number))?.definition?.kind === kind,
    read: (number, fallback, dimensions = 1) =>
      take(number, dimensions, fallback, dimensions === 2 ? 'point' : 'number'),
    setting(number, allowed, fallback) {
      const { value, animated } = take(number, 1, fallback);
      if (animated || (allowed && !allowed.includes(value[0]))) reader.refuse(number);
      return value[0];
    },
    color(number) {
      const name = nameOf(number);
      const dimensions = left.get(name)?.value.length === 3 ? 3 : 4;
      const { value, animated } = take(number, dimensions, undefined, 'color');
      const [red, green, blue, alpha = 1] = value;
      if (animated || alpha !== 1 || [red, green, blue].some((share) => share < 0 || share > 1))
        throw new Error(`Нужен статичный непрозрачный цвет ${name}`);
      return [red, green, blue];
    },
    record(number) {
      const record = left.get(nameOf(number))?.record;
      if (record) drop(nameOf(number));
      return record;
    },
    ignore(numbers) {
      for (const name of numbers.map(nameOf)) if (!left.get(name)?.record) drop(name);
    },
    refuse(number) {
      throw new Error(`Неподдерживаемая настройка или анимация ${nameOf(number)}`);
    },
    finish() {
      for (const [name, parameter] of left)
        if (!isUnchanged(parameter)) throw new Error(`Неподдерживаемый параметр ${name}`);
    },
  };

  if (reader.has(0)) reader.setting(0, [0]);
  if (!left.get(processorChoice)?.animated) left.delete(processorChoice);
  return reader;
}

/** Says which processor draws the effect. */
const processorChoice = 'ADBE Force CPU GPU';

function isUnchanged({ value, animated, definition, record }: AepEffectParameter): boolean {
  if (!definition || animated || record) return false;
  return definition.kind === 'other' || value.every((part, k) => part === definition.value[k]);
}

function staticParameter(value: number): AepEffectParameter {
  return { value: [value], animated: false, keys: () => [] };
}
