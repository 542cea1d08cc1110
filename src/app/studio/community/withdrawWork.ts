/*
 * Deletes a work on the server first and takes it off the list only after that succeeded, so a
 * failed request leaves the list as it was.
 */
import { without } from '../library/listProject';
import type { Studio } from '../Studio';

/** Takes the user's own work out of the community. */
export async function withdrawWork(studio: Studio, workId: string): Promise<void> {
  const context = studio.state.account;
  await studio.services.server.deleteCommunityWork(workId);
  if (!studio.account.isAccountCurrent(context)) return;
  studio.store.setState(({ works }) => ({ works: without(works, workId) }));
  studio.pages.closeOverlay('workDetail');
  studio.pages.notify('Публикация снята');
}
