import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';

export const cloudUnreachable = 'Облако недоступно. Открыты копии проектов на устройстве.';

/** One deletion that is under way. */
export interface Deletion {
  id: string;
  context: AccountContext;
  /** Fails once the account is another one; to be called after each wait. */
  check(): void;
}

/** Deletes the server's copy, which nobody may lose sight of: without the cloud nothing is deleted. */
export async function deleteInCloud(
  { account }: Studio,
  { context, check }: Deletion,
  version: number,
  request: (userId: string) => Promise<unknown>,
): Promise<void> {
  if (!context.user || version === 0) return;
  if (!(await account.findCloud())) throw new Error(cloudUnreachable);
  check();
  await request(context.user.id);
  check();
}

export function itemChanged(): Error {
  return new Error('Проект изменился. Откройте его ещё раз.');
}
