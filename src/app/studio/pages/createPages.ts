import { decodeBase64 } from '#basics';
import { type ChromeAction, type ChromeImport, failureMessage } from '#platform';
import type { Studio } from '../Studio';
import type { HomeTab, Overlays, PageName } from '../StudioState';
import { chromeReactions } from './chromeReactions';

export type Pages = ReturnType<typeof createPages>;

export function createPages(studio: Studio) {
  const { store } = studio;
  /** Shows a message in the notice line for 6.5 seconds. */
  const notify = (notice: string) => store.setState(({ noticeNumber }) => ({ notice, noticeNumber: noticeNumber + 1 }));
  const notifyFailure = (failure: unknown) => notify(failureMessage(failure));
  let isLeaving = false;

  /** Shows a page as soon as the open design is saved, unless a newer switch or another account came first. Shows failures. */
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
    store.setState({
      page,
      ...(page === 'home' && { searchText: '' }),
      // Whoever comes back later isn't led to the plugin of an old link.
      ...(page !== 'community' && { pluginRequest: null }),
    });
  }

  return {
    showPage,
    notify,
    notifyFailure,
    /** What the navigation does: shows the page with an empty search. */
    goTo(page: PageName): void {
      store.setState({ searchText: '' });
      showPage(page);
    },
    hideNotice: () => notify(''),
    /** Leads to where the work was opened that a reload left open. */
    leaveReopening() {
      // The browser goes later, and a second press must not lead further.
      if (!isLeaving) studio.services.surroundings.history.go(-1);
      isLeaving = true;
    },
    setSearchText: (searchText: string) => store.setState({ searchText }),
    showHomeTab: (homeTab: HomeTab) => store.setState({ homeTab, openProjectMenu: null }),
    /** Opens a dialog or sheet, with what it is about unless its name says it all. */
    openOverlay<Name extends keyof Overlays>(name: Name, ...[about]: AboutOverlay<Name>): void {
      store.setState(({ overlays }) => ({ overlays: { ...overlays, [name]: about ?? true } }));
    },
    closeOverlay(...names: (keyof Overlays)[]): void {
      const overlays = { ...studio.state.overlays };
      if (!names.some((name) => name in overlays)) return;
      for (const name of names) delete overlays[name];
      store.setState({ overlays });
    },
    /** Closes a dialog unless it has become one about something else meanwhile. */
    closeAbout(name: 'deleteTarget' | 'workDetail', id: string): void {
      if (studio.state.overlays[name]?.id === id) studio.pages.closeOverlay(name);
    },
    /** Carries out a command from the host shell's toolbars. */
    runChromeAction(action: ChromeAction): void {
      chromeReactions[action]?.(studio);
    },
    /** Takes a file that was picked in the host shell's own dialog, or shows why there is none. */
    importFromChrome(picked: ChromeImport): void {
      if ('error' in picked) notify(picked.error);
      else {
        const content = 'text' in picked ? picked.text : decodeBase64(picked.base64);
        studio.imports.importProjectFile(new File([content], picked.filename));
      }
    },
  };
}

type AboutOverlay<Name extends keyof Overlays> = Overlays[Name] extends true ? [] : [about: Overlays[Name]];
