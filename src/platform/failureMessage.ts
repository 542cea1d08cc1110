/** What the user reads about a failure. */
export function failureMessage(failure: unknown, fallback = ''): string {
  return (failure instanceof Error ? failure.message : String(failure ?? '')) || fallback;
}

/** Whether something ended because it was given up. */
export function isAbort(failure: unknown): boolean {
  return failure instanceof Error && failure.name === 'AbortError';
}
