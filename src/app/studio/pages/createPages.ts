import { failureMessage } from '#platform';
import type { PageOperations, Studio } from '../Studio';
import type { PageName } from '../StudioState';
import { importFromChrome } from './importFromChrome';
import { runChromeAction } from './runChromeAction';

export function createPages(studio: Studio): PageOperations {
  const { store } = studio;
  const notify = (notice: string) => store.setState({ notice });
  const notifyFailure = (failure: unknown) => notify(failureMessage(failure));

  async function showPage(page: PageName): Promise<void> {
    const { account, designFlush } = studio.state;
    const pageSwitchCounter = studio.state.pageSwitchCounter + 1;
    store.setState({ pageSwitchCounter });
    if (designFlush) {
      try {
        await designFlush();
      } catch (failure) {
        return notifyFailure(failure);
      }
      if (studio.state.pageSwitchCounter !== pageSwitchCounter || !studio.account.isAccountCurrent(account)) return;
    }
    // The home page filters by the same text, and a search left over from the community would hide the projects.
    store.setState(page === 'home' ? { page, searchText: '' } : { page });
  }

  return {
    showPage,
    notify,
    notifyFailure,
    goTo(page) {
      store.setState({ searchText: '' });
      showPage(page);
    },
    hideNotice: () => notify(''),
    setSearchText: (searchText) => store.setState({ searchText }),
    showHomeTab: (homeTab) => store.setState({ homeTab, openProjectMenu: null }),
    openOverlay: (name, ...[about = true]) =>
      store.setState(({ overlays }) => ({ overlays: { ...overlays, [name]: about } })),
    closeOverlay(...names) {
      const overlays = { ...studio.state.overlays };
      for (const name of names) delete overlays[name];
      store.setState({ overlays });
    },
    runChromeAction: (action) => runChromeAction(studio, action),
    importFromChrome: (picked) => importFromChrome(studio, picked),
  };
}
