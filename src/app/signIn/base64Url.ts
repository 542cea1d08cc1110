import { bytesToBase64 } from '#basics';

/** Base64 that can stand in an address: "-" and "_" for "+" and "/", and no padding. */
export function base64Url(bytes: Uint8Array): string {
  return bytesToBase64(bytes).replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, '');
}

/** Whether a text can be 32 bytes in this form, as all secrets and ids of a sign-in are. */
export function isBase64Url32(text: unknown): text is string {
  return typeof text === 'string' && /^[\w-]{43}$/.test(text);
}
