/*
 * Makes a random secret, trades its hash for a sign-in page, stores the record and opens the page,
 * in that order. The caller gets the same record that was stored.
 */
import { askForSignIn, checkIsWanted } from './askForSignIn';
import type { BrowserSignInServices } from './BrowserSignInServices';
import { base64Url } from './base64Url';
import type { SignInMemory } from './createSignInMemory';
import type { BrowserSignInProvider, PendingBrowserSignIn } from './PendingBrowserSignIn';
import { readSignInPage } from './readSignInPage';

/** Has the server prepare a sign-in and opens its page in the browser. Only a hash of the secret leaves the studio by now. */
export async function beginBrowserSignIn(
  services: BrowserSignInServices,
  memory: SignInMemory,
  provider: BrowserSignInProvider,
  signal: AbortSignal,
): Promise<PendingBrowserSignIn> {
  const origin = services.origin();
  const verifier = base64Url(crypto.getRandomValues(new Uint8Array(32)));
  // The hash is taken over the 43 characters of the encoded text, not over the 32 raw bytes.
  const hash = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(verifier));
  const askedAt = services.now();
  const body = { provider, challenge: base64Url(new Uint8Array(hash)) };
  const answer = await askForSignIn(services, 'start', body, signal);
  const { id, address, expiresAt } = readSignInPage(answer, { origin, provider, askedAt, answeredAt: services.now() });
  checkIsWanted(services, origin, signal);
  const record = { version: 1, provider, origin, id, verifier, expiresAt } as const;
  // Kept before the page opens, so that a reload from then on still finds the verifier.
  memory.keep(record);
  await services.open(address);
  return record;
}
