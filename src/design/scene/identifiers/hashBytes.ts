import { sha1 } from '@noble/hashes/legacy.js';

/** The SHA-1 digest, 20 bytes. It names images and tells contents apart; it keeps no secrets. */
export function hashBytes(bytes: Uint8Array): Uint8Array {
  return sha1(bytes);
}
