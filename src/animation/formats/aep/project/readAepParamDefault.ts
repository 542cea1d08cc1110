import { readRiffF32, readRiffI32, readRiffU16 } from '../container/binaryFields';
import { failAep } from '../container/failAep';
import type { AepParameterKind } from './AepProjectData';

/** The value of an effect's parameter in a file that says nothing else, read from the parameter's definition. */
export function readAepParamDefault(definition: Uint8Array, littleEndian: boolean): number[] {
  if (definition.length < 64) failAep('Truncated effect descriptor.');
  const { size, read } = kinds[definition[15]] ?? { size: 0, read: () => [] };
  if (definition.length < size) failAep('Truncated effect descriptor.');
  return read(definition, (offset) => readRiffI32(definition, offset, littleEndian) / 65_536, littleEndian);
}

/** Points are shares of the layer's size. */
export function aepParameterKind(definition: Uint8Array): AepParameterKind {
  return kinds[definition[15]]?.kind ?? 'other';
}

interface StoredKind {
  kind: AepParameterKind;
  /** Bytes that a definition needs. */
  size: number;
  read(definition: Uint8Array, fixedAt: (offset: number) => number, littleEndian: boolean): number[];
}

const kinds: Record<number, StoredKind> = {
  1: { kind: 'number', size: 144, read: (bytes, _, littleEndian) => [readRiffI32(bytes, 140, littleEndian)] },
  2: { kind: 'number', size: 144, read: (_, fixedAt) => [fixedAt(140)] },
  3: { kind: 'number', size: 64, read: (_, fixedAt) => [fixedAt(60)] },
  4: { kind: 'choice', size: 64, read: (bytes) => [bytes[60]] },
  // The byte before the colour is no alpha: effects are given opaque colours only.
  5: { kind: 'color', size: 64, read: (bytes) => [...[61, 62, 63].map((place) => bytes[place] / 255), 1] },
  6: { kind: 'point', size: 76, read: (_, fixedAt) => [fixedAt(68) / 100, fixedAt(72) / 100] },
  7: { kind: 'choice', size: 64, read: (bytes, _, littleEndian) => [readRiffU16(bytes, 62, littleEndian)] },
  10: { kind: 'number', size: 124, read: (bytes, _, littleEndian) => [readRiffF32(bytes, 120, littleEndian)] },
  12: { kind: 'other', size: 64, read: () => [0] },
  15: { kind: 'other', size: 64, read: () => [0] },
};
