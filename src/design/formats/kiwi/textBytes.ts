import type { ByteBuffer } from './ByteBuffer';

/** Names and keys are mostly short and of ASCII letters; those are read faster without the decoder. */
export function readText(data: Uint8Array, start: number, end: number): string {
  if (end - start > 24) return decoder.decode(data.subarray(start, end));
  let text = '';
  for (let index = start; index < end; index++) {
    const byte = data[index];
    if (byte > 127) return decoder.decode(data.subarray(start, end));
    text += String.fromCharCode(byte);
  }
  return text;
}

/** UTF-8, in which half of a surrogate pair keeps its own value. */
export function writeText(buffer: ByteBuffer, text: string): void {
  for (const character of text) {
    const code = character.codePointAt(0) ?? 0;
    if (code === 0) throw new Error('Cannot encode a string containing the null character');
    if (code < 0x80) {
      buffer.writeByte(code);
      continue;
    }
    const rest = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
    buffer.writeByte(leadingBits[rest] | (code >> (6 * rest)));
    for (let k = rest - 1; k >= 0; k--) buffer.writeByte(0x80 | ((code >> (6 * k)) & 63));
  }
}

/** By how many bytes follow the first. */
const leadingBits = [0, 0xc0, 0xe0, 0xf0];

/** A text may begin with a byte-order mark; without it, its styles would lie one character off. */
const decoder = new TextDecoder('utf-8', { ignoreBOM: true });
