import { isForeignAnswer } from '#platform';

/** Whether the same request may succeed later: the network or the server failed, not what was asked. */
export function isRetryableError(error: unknown): boolean {
  if (typeof error !== 'object' || error === null) return false;
  const { name, status } = error as { name?: unknown; status?: unknown };
  if (name === 'AbortError') return false;
  // What is too large for something on the way would be sent there for ever.
  if (isForeignAnswer(error)) return status !== 413;
  if (typeof status === 'number') return status === 0 || (status >= 500 && status <= 599);
  return name === 'TypeError' || name === 'TimeoutError' || name === 'NetworkError';
}
