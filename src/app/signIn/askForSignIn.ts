import { withTimeLimit } from '#platform';
import type { Requests } from '#server';
import type { BrowserSignInServices } from './BrowserSignInServices';

/** One step of the sign-in on the server, which gets 15 seconds. */
export function askForSignIn<Step extends 'start' | 'poll' | 'ack'>(
  services: BrowserSignInServices,
  step: Step,
  body: Requests[`POST /api/auth/browser/${Step}`]['body'],
  signal: AbortSignal,
): Promise<unknown> {
  const ask = (limited: AbortSignal) => services.request(`/api/auth/browser/${step}`, body, limited);
  return withTimeLimit(15_000, 'Sign-in request timed out', ask, signal);
}

/** Ends a sign-in that was given up, or whose server is no longer the studio's. */
export function checkIsWanted({ origin }: BrowserSignInServices, server: string, signal: AbortSignal): void {
  signal.throwIfAborted();
  if (origin() !== server) throw new Error('Account server changed during sign-in');
}
