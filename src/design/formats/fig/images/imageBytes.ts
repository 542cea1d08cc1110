import { bytesToHex, hashBytes } from '#design/scene';

/** The name of a picture in a design and in a .fig file: 40 hexadecimal digits, the same for the same bytes. */
export function hashImageBytes(bytes: Uint8Array): string {
  return bytesToHex(hashBytes(bytes));
}

/** The type of a picture by its first bytes. What none of the others is counts as PNG. */
export function sniffImageMime(bytes: Uint8Array): 'image/jpeg' | 'image/gif' | 'image/webp' | 'image/png' {
  const start = String.fromCharCode(...bytes.subarray(0, 12));
  if (start.startsWith('\xff\xd8\xff')) return 'image/jpeg';
  if (start.startsWith('GIF')) return 'image/gif';
  return /^RIFF.{4}WEBP/s.test(start) ? 'image/webp' : 'image/png';
}
