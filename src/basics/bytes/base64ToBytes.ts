import { bytesToBase64 } from './bytesToBase64';
import { decodeBase64 } from './decodeBase64';

/** The bytes of a Base64 text that stands for at most `longest` of them; nothing when it isn't written just as an encoder does. */
export function base64ToBytes(text: unknown, longest: number): Uint8Array<ArrayBuffer> | undefined {
  const isBase64 =
    typeof text === 'string' &&
    text.length % 4 === 0 &&
    text.length <= Math.ceil(longest / 3) * 4 &&
    /^[A-Za-z\d+/]+={0,2}$/.test(text);
  if (!isBase64) return;
  const bytes = decodeBase64(text);
  // Only the last letters can say the same in several ways.
  const isUsual = text.endsWith(bytesToBase64(bytes.subarray(-(bytes.length % 3 || 3))));
  return bytes.length <= longest && isUsual ? bytes : undefined;
}
