import { failAep } from './failAep';

export function readRiffU32(bytes: Uint8Array, offset: number, littleEndian: boolean): number {
  return viewOf(bytes, offset, 4, 'Truncated binary field.').getUint32(0, littleEndian);
}

export function readRiffI32(bytes: Uint8Array, offset: number, littleEndian: boolean): number {
  return viewOf(bytes, offset, 4, 'Truncated binary field.').getInt32(0, littleEndian);
}

export function readRiffU16(bytes: Uint8Array, offset: number, littleEndian: boolean): number {
  return viewOf(bytes, offset, 2, 'Truncated binary field.').getUint16(0, littleEndian);
}

export function readRiffF64(bytes: Uint8Array, offset: number, littleEndian: boolean): number {
  return checkAepNumber(viewOf(bytes, offset, 8, 'Truncated numeric value.').getFloat64(0, littleEndian));
}

/** A number that may never have been set, and then is none. */
export function readUnsetF64(bytes: Uint8Array, offset: number, littleEndian: boolean): number {
  return viewOf(bytes, offset, 8, 'Truncated numeric value.').getFloat64(0, littleEndian);
}

export function readRiffF32(bytes: Uint8Array, offset: number, littleEndian: boolean): number {
  return checkAepNumber(viewOf(bytes, offset, 4, 'Truncated numeric value.').getFloat32(0, littleEndian));
}

/** A time in seconds, stored as a signed number of units and the units in a second. */
export function readAepTime(bytes: Uint8Array, offset: number, littleEndian: boolean): number {
  const divisor = readRiffU32(bytes, offset + 4, littleEndian);
  if (divisor === 0) failAep('Invalid time divisor.');
  return checkAepNumber(readRiffI32(bytes, offset, littleEndian) / divisor);
}

export function readFourCC(bytes: Uint8Array, offset: number): string {
  return String.fromCharCode(...bytes.subarray(offset, offset + 4));
}

/** Numbers beyond a million millions come from damage; sums with them would lose everything else. */
function checkAepNumber(value: number): number {
  return Math.abs(value) <= 1e12 ? value : failAep('Invalid numeric value.');
}

function viewOf(bytes: Uint8Array, offset: number, size: number, message: string): DataView {
  if (offset + size > bytes.length) failAep(message);
  return new DataView(bytes.buffer, bytes.byteOffset + offset, size);
}
