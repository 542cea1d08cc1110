import { readRiffF32, readRiffI32, readRiffU16 } from '../container/binaryFields';
import { failAep } from '../container/failAep';

/** The value of an effect's parameter in a file that says nothing else, read from the parameter's definition. */
export function readAepParamDefault(definition: Uint8Array, littleEndian: boolean): number[] {
  if (definition.length < 64) failAep('Truncated effect descriptor.');
  const { size, read } = kinds[definition[15]] ?? { size: 0, read: () => [] };
  if (definition.length < size) failAep('Truncated effect descriptor.');
  return read(definition, (offset) => readRiffI32(definition, offset, littleEndian) / 65_536, littleEndian);
}

/** A point on the layer, in shares of its size. */
export function isPointParameter(definition: Uint8Array): boolean {
  return definition[15] === 6;
}

interface ParameterKind {
  /** Bytes that a definition needs. */
  size: number;
  read(definition: Uint8Array, fixedAt: (offset: number) => number, littleEndian: boolean): number[];
}

const kinds: Record<number, ParameterKind> = {
  1: { size: 144, read: (bytes, _, littleEndian) => [readRiffI32(bytes, 140, littleEndian)] },
  2: { size: 144, read: (_, fixedAt) => [fixedAt(140)] },
  3: { size: 64, read: (_, fixedAt) => [fixedAt(60)] },
  4: { size: 64, read: (bytes) => [bytes[60]] },
  5: { size: 64, read: (bytes) => [bytes[61], bytes[62], bytes[63], bytes[60]].map((byte) => byte / 255) },
  6: { size: 76, read: (_, fixedAt) => [fixedAt(68) / 100, fixedAt(72) / 100] },
  7: { size: 64, read: (bytes, _, littleEndian) => [readRiffU16(bytes, 62, littleEndian)] },
  10: { size: 124, read: (bytes, _, littleEndian) => [readRiffF32(bytes, 120, littleEndian)] },
  12: { size: 64, read: () => [0] },
  15: { size: 64, read: () => [0] },
};
