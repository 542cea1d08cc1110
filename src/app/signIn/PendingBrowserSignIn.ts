import { z } from 'zod';
import { isBase64Url32 } from './base64Url';

/** The ways to sign in that the studio can hand to the device's own browser. */
export type BrowserSignInProvider = 'google' | 'apple' | 'email';

/** A sign-in that goes on in the browser. It is kept for its window, so that the studio finds it again after a reload. */
export interface PendingBrowserSignIn {
  version: 1;
  provider: BrowserSignInProvider;
  /** The server that the account lives on. */
  origin: string;
  id: string;
  /** The secret by which the server knows that this page began the sign-in. It never stands in an address. */
  verifier: string;
  /** Milliseconds of this device's clock. */
  expiresAt: number;
}

export const longestSignInMs = 600_000;

/** What a window has stored, unless it is broken, expired or meant for another server. */
export function parsePendingSignIn(text: string, origin: string, now: number): PendingBrowserSignIn | undefined {
  if (text.length >= 2048) return undefined;
  const { data } = pendingSignIn.safeParse(parseJson(text));
  if (data?.origin !== origin || data.expiresAt <= now || data.expiresAt > now + longestSignInMs) return undefined;
  return data;
}

const secret = z.string().refine(isBase64Url32);

const pendingSignIn = z.object({
  version: z.literal(1),
  provider: z.enum(['google', 'apple', 'email']),
  origin: z.string(),
  id: secret,
  verifier: secret,
  expiresAt: z.number(),
});

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
