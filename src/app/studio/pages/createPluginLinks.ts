/*
 * Shows the plugin of a link on the community page, after closing the open work. Links wait in one
 * promise chain, and the account is compared again after each long step before the state changes.
 */
import { accountOrigin } from '../account/accountOrigin';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';

/** Makes the operation that shows the plugin of a link. Links are followed one after another, and only those of one server. */
export function createPluginLinks(studio: Studio): (id: string, origin: string) => void {
  const { pages, projects, rooms, services, store } = studio;
  const { pluginLinkOrigin, surroundings } = services;
  let lastLink = Promise.resolve();

  async function showPlugin(id: string): Promise<void> {
    const context = studio.state.account;
    const { isPluginPublicationId } = await rooms.load('plugins');
    if (!isPluginPublicationId(id)) return;
    if (accountOrigin(services) !== pluginLinkOrigin)
      return pages.notify('Подключите сервер Frestovane в настройках, чтобы открыть эту ссылку.');
    if (!studio.account.isAccountCurrent(context)) return;
    await projects.closeProject();
    if (!studio.account.isAccountCurrent(context)) return;
    // The number grows even for the same id, from 3 to 4 for example, so a repeated link is a new
    // request.
    store.setState(({ pluginRequest }) => ({
      communitySection: 'plugins',
      communityTab: 'templates',
      searchText: '',
      pluginRequest: { id, request: (pluginRequest?.request ?? 0) + 1 },
    }));
    await pages.showPage('community');
    if (surroundings.fragment().startsWith(`#vux-plugin=${id}`)) surroundings.removeFragment();
  }

  return (id, origin) => {
    if (!pluginLinkOrigin || origin !== pluginLinkOrigin) return;
    // A rejected promise would keep all later links from running, so each runs inside attempt.
    lastLink = lastLink.then(() => attempt(studio, () => showPlugin(id)));
  };
}
