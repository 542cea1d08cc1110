import type { AepEffectParameter, AepEffectSource } from './AepEffectSource';

/** Hands out an effect's parameters by number, each once. What nobody has asked for in the end is a parameter that the studio doesn't know. */
export interface ParameterReader {
  has(number: number): boolean;
  /** An absent parameter reads as `fallback`, and fails without one. */
  read(number: number, fallback?: number, dimensions?: number): AepEffectParameter;
  /** A single number without keys, one of `allowed` when given. */
  setting(number: number, allowed?: readonly number[], fallback?: number): number;
  /** Red, green and blue from 0 to 1. */
  color(number: number): number[];
  /** Drops parameters that change nothing here, as long as they have no keys. */
  ignore(numbers: readonly number[]): void;
  finish(): void;
}

export function createParameterReader({ matchName, parameters }: AepEffectSource): ParameterReader {
  const left = new Map(parameters);
  const nameOf = (number: number) => `${matchName}-${String(number).padStart(4, '0')}`;

  const reader: ParameterReader = {
    has: (number) => left.has(nameOf(number)),
    read(number, fallback, dimensions = 1) {
      const name = nameOf(number);
      const parameter = left.get(name) ?? (fallback === undefined ? undefined : staticParameter(fallback));
      if (parameter?.value.length !== dimensions || !parameter.value.every(Number.isFinite))
        throw new Error(`Не удалось прочитать параметр ${name}`);
      left.delete(name);
      return parameter;
    },
    setting(number, allowed, fallback) {
      const { value, animated } = reader.read(number, fallback);
      if (animated || (allowed && !allowed.includes(value[0])))
        throw new Error(`Неподдерживаемая настройка или анимация ${nameOf(number)}`);
      return value[0];
    },
    color(number) {
      const name = nameOf(number);
      const dimensions = left.get(name)?.value.length === 3 ? 3 : 4;
      const { value, animated } = reader.read(number, undefined, dimensions);
      const [red, green, blue, alpha = 1] = value;
      if (animated || alpha !== 1 || [red, green, blue].some((share) => share < 0 || share > 1))
        throw new Error(`Нужен статичный непрозрачный цвет ${name}`);
      return [red, green, blue];
    },
    ignore(numbers) {
      for (const name of numbers.map(nameOf)) {
        if (left.get(name)?.animated) throw new Error(`Неподдерживаемая анимация параметра ${name}`);
        left.delete(name);
      }
    },
    finish() {
      for (const name of left.keys()) throw new Error(`Неподдерживаемый параметр ${name}`);
    },
  };

  if (reader.has(0)) reader.setting(0, [0]);
  if (!left.get(processorChoice)?.animated) left.delete(processorChoice);
  return reader;
}

/** Says which processor draws the effect. */
const processorChoice = 'ADBE Force CPU GPU';

function staticParameter(value: number): AepEffectParameter {
  return { value: [value], animated: false, keys: () => [] };
}
