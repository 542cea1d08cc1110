import type { Studio } from './Studio';

/** What the user reads about a failure. */
export function failureMessage(failure: unknown, fallback = ''): string {
  return (failure instanceof Error ? failure.message : String(failure ?? '')) || fallback;
}

/** Whether something ended because it was given up. */
export function isAbort(failure: unknown): boolean {
  return failure instanceof Error && failure.name === 'AbortError';
}

/** Does something for the user, whom the notice line tells when it fails. */
export async function attempt({ pages }: Studio, work: () => unknown): Promise<void> {
  try {
    await work();
  } catch (failure) {
    pages.notifyFailure(failure);
  }
}
