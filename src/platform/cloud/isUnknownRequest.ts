import { statusOf } from '../host/errorWithStatus';

/** Whether a request failed because the server is too old to know it. Some answer with their page. */
export function isUnknownRequest(failure: unknown): boolean {
  return failure instanceof SyntaxError || [404, 405, 501].includes(statusOf(failure) ?? 0);
}
