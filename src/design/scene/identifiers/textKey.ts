import { bytesToHex } from '@noble/hashes/utils.js';
import { hashBytes } from './hashBytes';

/** 40 hexadecimal digits that stand for the text. */
export function textKey(text: string): string {
  return bytesToHex(digestOf(text));
}

/** The same as two numbers of 31 bits, as design files name versions. */
export function textVersion(text: string): string {
  const view = new DataView(digestOf(text).buffer);
  return [0, 4].map((offset) => view.getUint32(offset) & 0x7fffffff).join(':');
}

function digestOf(text: string): Uint8Array {
  return hashBytes(new TextEncoder().encode(text));
}
