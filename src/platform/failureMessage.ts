import { translate } from './texts/translate';

/** What the user reads about a failure. Where its cause is a text, that says how much is too much, or names the place for those who write files by hand. */
export function failureMessage(failure: unknown, fallback = ''): string {
  if (!(failure instanceof Error)) return String(failure ?? '') || fallback;
  const { message, cause } = failure;
  return (
    (cause && typeof cause === 'string'
      ? `${translate(message).replace(/\.$/, '')} (${translate(cause)}).`
      : message) || fallback
  );
}

/** Whether something ended because it was given up. */
export function isAbort(failure: unknown): boolean {
  return failure instanceof Error && failure.name === 'AbortError';
}
