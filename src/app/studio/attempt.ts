import type { Studio } from './Studio';

/** Does something for the user, whom the notice line tells when it fails. */
export async function attempt({ pages }: Studio, work: () => unknown): Promise<void> {
  try {
    await work();
  } catch (failure) {
    pages.notifyFailure(failure);
  }
}
