import { statusOf } from '#platform';

/** Whether the server doesn't let this user do it: perhaps nobody is signed in there any more. */
export const isRefused = (failure: unknown): boolean => [401, 403].includes(statusOf(failure) ?? 0);
