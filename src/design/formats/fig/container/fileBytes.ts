/** Reads the structure of a file that may claim anything: never past its end, and little-endian. */
export function bytesAt(bytes: Uint8Array, offset: number, length: number): Uint8Array {
  return bytes.subarray(offset, endAt(bytes, offset, length));
}

/** Where so many bytes end. */
export function endAt(bytes: Uint8Array, offset: number, length: number): number {
  if (offset + length > bytes.length) throw new Error('Повреждённый .fig: данные выходят за границы файла.');
  return offset + length;
}

export function uint16At(bytes: Uint8Array, offset: number): number {
  const [low, high] = bytesAt(bytes, offset, 2);
  return low | (high << 8);
}

export function uint32At(bytes: Uint8Array, offset: number): number {
  return uint16At(bytes, offset) + uint16At(bytes, offset + 2) * 0x10000;
}

export function textAt(bytes: Uint8Array, offset: number, length: number): string {
  return new TextDecoder().decode(bytesAt(bytes, offset, length));
}
