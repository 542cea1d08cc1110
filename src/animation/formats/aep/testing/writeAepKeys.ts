import type { AepField, AepList } from './AepNode';
import { writeAepTable } from './writeAepTable';

export interface KeyPlan {
  /** Seconds since the layer's start. */
  time: number;
  value: readonly number[];
  in?: KeySide;
  out?: KeySide;
  isRoving?: boolean;
}

/** Eased with a speed and an influence, or plain. */
export type KeySide = 'linear' | 'hold' | { speed: number; influence: number; tangent?: readonly number[] };

/** The table of a property's keys, whose records have one of three shapes. */
export function writeAepKeys(keys: readonly KeyPlan[], isSpatial: boolean, keyTimebase: number): AepList {
  const dimensions = keys[0].value.length;
  const shape = isSpatial ? pointKey : dimensions === 4 ? colorKey : plainKey;
  const size = shape === pointKey ? 56 + 24 * dimensions : shape === colorKey ? 152 : 8 + 40 * dimensions;
  const fields = keys.flatMap((key, place) => {
    const own: AepField[] = [
      [0, 'i32', key.time * keyTimebase],
      [4, 'u8', interpolationOf(key.in)],
      [5, 'u8', interpolationOf(key.out)],
      [7, 'u8', key.isRoving ? 32 : 0],
      ...shape(key),
    ];
    return own.map(([offset, kind, value]) => [place * size + offset, kind, value] as const);
  });
  return writeAepTable(keys.length, size, fields);
}

function interpolationOf(side: KeySide = 'linear'): number {
  return side === 'linear' ? 1 : side === 'hold' ? 3 : 2;
}

/** One easing for the whole way, and the tangents of the path. */
function pointKey(key: KeyPlan): AepField[] {
  const { length } = key.value;
  return [
    ...colorKey(key),
    ...floats(56 + 8 * length, easeOf(key.in).tangent),
    ...floats(56 + 16 * length, easeOf(key.out).tangent),
  ];
}

function colorKey(key: KeyPlan): AepField[] {
  const [before, after] = [easeOf(key.in), easeOf(key.out)];
  return [...floats(24, [before.speed, before.influence, after.speed, after.influence]), ...floats(56, key.value)];
}

/** Every dimension has an easing of its own; here they are all the same. */
function plainKey(key: KeyPlan): AepField[] {
  const [before, after] = [easeOf(key.in), easeOf(key.out)];
  const columns = [before.speed, before.influence, after.speed, after.influence];
  return floats(8, [...key.value, ...columns.flatMap((part) => key.value.map(() => part))]);
}

/** After Effects may leave the speed of a side that isn't eased unset. */
function easeOf(side: KeySide = 'linear') {
  return typeof side === 'string' ? { speed: Number.NaN, influence: 0, tangent: [] } : { tangent: [], ...side };
}

function floats(offset: number, values: readonly number[]): AepField[] {
  return values.map((value, place) => [offset + 8 * place, 'f64', value]);
}
