import { createHash, createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { z } from 'zod';

/** 32 random bytes as 43 characters that are safe in addresses. */
export function newSecret(): string {
  return randomBytes(32).toString('base64url');
}

/** The form of every secret, hash and challenge here. */
export const secretText = z.string().regex(/^[\w-]{43}$/);

export function hashSecret(secret: string): string {
  return createHash('sha256').update(secret).digest('base64url');
}

/** A second secret that follows from the first one but doesn't betray it. */
export function deriveSecret(secret: string, purpose: string): string {
  return createHmac('sha256', secret).update(purpose).digest('base64url');
}

/** Compares in the same time wherever the texts differ. */
export function isSameSecret(a: string, b: string): boolean {
  const [left, right] = [Buffer.from(a), Buffer.from(b)];
  return left.length === right.length && timingSafeEqual(left, right);
}
