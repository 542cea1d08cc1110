/** The opposite of `bytesToHex`. */
export function hexToBytes(text: string): Uint8Array {
  if (text.length % 2) throw new Error('Hex string must contain an even number of characters');
  // `parseInt` would read '1g' as 1 without complaint.
  if (/[^\da-f]/i.test(text)) throw new Error('Hex string contains invalid characters');
  // 'ff0a' gives 255 and 10, and an empty text no bytes.
  return Uint8Array.from({ length: text.length / 2 }, (_, k) => Number.parseInt(text.slice(2 * k, 2 * k + 2), 16));
}
