/*
 * Has the server copy a community work, stores the copy on the device under the account that
 * asked, and then opens it as a project; a guest is sent to log in instead.
 */
import type { Studio } from '../Studio';

/** Makes the user's own editable copy of a work and opens it. */
export async function forkWork(studio: Studio, workId: string): Promise<void> {
  const { account, services, store } = studio;
  const context = studio.state.account;
  if (!context.user) return account.requireLogin();
  store.setState({ isForking: true });
  try {
    const { project: copy } = await services.server.forkCommunityWork(workId);
    if (!account.isAccountCurrent(context)) return;
    await services.device.storeRemoteProject(copy, context.scope);
    // Storing takes time as well, so the account is checked again before any page changes.
    if (!account.isAccountCurrent(context)) return;
    studio.pages.closeOverlay('workDetail');
    await studio.projects.openProject(copy.project, { context });
    studio.pages.notify('Редактируемая копия добавлена в ваши проекты');
  } finally {
    store.setState({ isForking: false });
  }
}
