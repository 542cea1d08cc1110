import { z } from 'zod';
import { isBase64Url32 } from './base64Url';
import { type BrowserSignInProvider, longestSignInMs } from './PendingBrowserSignIn';

export interface SignInPage {
  id: string;
  address: string;
  /** Milliseconds of this device's clock. */
  expiresAt: number;
}

/**
 * The sign-in page that the server offers, asked for at `askedAt` and answered at `answeredAt` by this device's clock.
 * Only the server's own page for the provider is opened, and only with what belongs in its address.
 */
export function readSignInPage(
  answer: unknown,
  wanted: { origin: string; provider: BrowserSignInProvider; askedAt: number; answeredAt: number },
): SignInPage {
  const { data } = startAnswer.safeParse(answer);
  if (!data || !isPageOf(data.url, data.id, wanted)) throw invalidAddress();
  const lifetime = data.expiresAt - (data.serverTime ?? wanted.answeredAt);
  // The server's clock may differ from the device's, but a lifetime is the same for both.
  const expiresAt = data.serverTime === undefined ? data.expiresAt : wanted.askedAt + lifetime;
  if (lifetime > longestSignInMs || expiresAt <= wanted.answeredAt) throw invalidAddress();
  return { id: data.id, address: data.url, expiresAt };
}

const startAnswer = z.object({
  id: z.string().refine(isBase64Url32),
  url: z.url(),
  expiresAt: z.number(),
  serverTime: z.number().optional(),
});

function isPageOf(address: string, id: string, wanted: { origin: string; provider: BrowserSignInProvider }): boolean {
  const url = new URL(address);
  const query = url.searchParams;
  const hasOnlyBoth = [...query].length === 2 && query.get('handoff') === id && query.get('platform') === 'browser';
  const hasMore = url.username || url.password || url.hash;
  return url.origin === wanted.origin && url.pathname === `/auth/${wanted.provider}` && hasOnlyBoth && !hasMore;
}

function invalidAddress(): Error {
  return new Error('Invalid sign-in address');
}
