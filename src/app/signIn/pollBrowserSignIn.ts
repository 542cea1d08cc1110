import { mayPass, statusOf } from '#platform';
import { askForSignIn, checkIsWanted } from './askForSignIn';
import type { BrowserSignInServices } from './BrowserSignInServices';
import { isBase64Url32 } from './base64Url';
import type { PendingBrowserSignIn } from './PendingBrowserSignIn';

/** Asks the server again and again whether the user is done in the browser, and takes over the new session. */
export async function pollBrowserSignIn(
  services: BrowserSignInServices,
  { origin, id, verifier, expiresAt }: PendingBrowserSignIn,
  signal: AbortSignal,
): Promise<void> {
  let failures = 0;
  let isSessionFresh = false;
  while (services.now() < expiresAt) {
    checkIsWanted(services, origin, signal);
    try {
      const answer = await askForSignIn(services, 'poll', { id, verifier }, signal);
      checkIsWanted(services, origin, signal);
      const csrfToken = newSessionToken(answer);
      if (csrfToken) {
        services.authenticated(csrfToken);
        // The server forgets the sign-in by itself when it doesn't hear this.
        await askForSignIn(services, 'ack', { id, verifier }, signal).catch(() => {});
        return checkIsWanted(services, origin, signal);
      }
      failures = 0;
    } catch (failure) {
      signal.throwIfAborted();
      if (statusOf(failure) === 403 && !isSessionFresh) {
        isSessionFresh = true;
        await services.refreshSession();
        continue;
      }
      if (!mayPass(failure)) throw failure;
      failures += 1;
    }
    await services.wait(2000 * 2 ** Math.min(failures, 2), signal);
  }
  throw new Error('Sign-in expired. Try again.');
}

/** The token of the new session once the user is done. */
function newSessionToken(answer: unknown): string | undefined {
  const { error, complete, csrfToken } = (answer ?? {}) as Record<string, unknown>;
  if (error === 'cancelled') throw new Error('Sign-in cancelled. Try again.');
  if (error) throw new Error('Sign-in verification failed. Try again.');
  if (complete === false) return undefined;
  if (complete !== true || !isBase64Url32(csrfToken)) throw new Error('Invalid sign-in response');
  return csrfToken;
}
