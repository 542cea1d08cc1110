import { statusOf } from '../host/errorWithStatus';

/** Whether the next request may go better: the network or the server had trouble, not what was asked. */
export function mayPass(failure: unknown): boolean {
  const status = statusOf(failure);
  if (status !== undefined) return status === 0 || status === 408 || status === 429 || status >= 500;
  return failure instanceof TypeError || (failure instanceof Error && failure.name === 'TimeoutError');
}
