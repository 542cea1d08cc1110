/** The decoder's settings of an H.264 film, which then say that its colours are those of old television. Unusual settings stay as they are. */
export function withOldColors(description: AllowSharedBufferSource): Uint8Array {
  const settings = ArrayBuffer.isView(description)
    ? new Uint8Array(description.buffer, description.byteOffset, description.byteLength)
    : new Uint8Array(description);
  const end = 8 + settings[6] * 256 + settings[7];
  const named = nameColors(bitsOf(settings.subarray(8, end)));
  if (!named) return settings;
  const bytes = bytesOf(named);
  return Uint8Array.of(
    ...settings.subarray(0, 6),
    bytes.length >> 8,
    bytes.length,
    ...bytes,
    ...settings.subarray(end),
  );
}

/** Any kind of video in the narrow range, and three times the number of those colours. */
const signal = `110101${'00000110'.repeat(3)}`;

/** As text, since so few bits need no speed. They are read in the standard's order; most only lead to the colours. */
function nameColors(bits: string): string | undefined {
  let at = 8;
  const take = (count: number) => {
    at += count;
    return Number.parseInt(bits.slice(at - count, at), 2);
  };
  const isSet = () => take(1) === 1;
  /** As many zeros as the number has digits after its first. */
  const takeNumber = () => take(2 * (bits.indexOf('1', at) - at) + 1) - 1;

  const profile = take(8);
  take(16);
  takeNumber();
  if (profile >= 100) {
    if (takeNumber() === 3) return;
    takeNumber();
    takeNumber();
    take(1);
    if (isSet()) return;
  }
  takeNumber();
  const order = takeNumber();
  if (order === 1) return;
  if (order === 0) takeNumber();
  takeNumber();
  take(1);
  takeNumber();
  takeNumber();
  if (!isSet()) take(1);
  take(1);
  if (isSet()) for (let k = 0; k < 4; k++) takeNumber();

  const hints = at;
  if (!isSet()) return `${bits.slice(0, hints)}100${signal}0000001`;
  if (isSet() && take(8) === 255) take(32);
  if (isSet()) take(1);
  const colors = at;
  if (isSet()) {
    take(4);
    if (isSet()) take(24);
  }
  return bits.slice(0, colors) + signal + bits.slice(at);
}

/** Within H.264 a 3 parts zeros from what would look like the start of a frame. */
function bitsOf(bytes: Uint8Array): string {
  const isDivider = (k: number) => bytes[k] === 3 && bytes[k - 1] === 0 && bytes[k - 2] === 0;
  return Array.from(bytes, (byte, k) => (isDivider(k) ? '' : byte.toString(2).padStart(8, '0'))).join('');
}

function bytesOf(bits: string): number[] {
  const bytes: number[] = [];
  // The last 1 ends the settings; what follows it only fills the byte.
  for (const [group] of bits.replace(/0*$/, '').matchAll(/.{1,8}/g)) {
    const byte = Number.parseInt(group.padEnd(8, '0'), 2);
    if (byte <= 3 && bytes.at(-1) === 0 && bytes.at(-2) === 0) bytes.push(3);
    bytes.push(byte);
  }
  return bytes;
}
