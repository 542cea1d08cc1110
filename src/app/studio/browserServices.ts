/*
 * Builds the services that a studio runs on from the globals of the page and from the modules for
 * host, server and device. Nearly all browser state is read when a function is called, so nothing
 * here has to be refreshed after a navigation. New and replaced history entries get their address
 * from `addressOf`, which keeps the query in step with the screen. The two closing functions send
 * an Escape key through `pressEscape`, but only the one for menus looks at what became of it.
 */
import { deployment, earlierOrigins, fillSpaceReserve, isModalOpen, pageClock, watchStoredChanges } from '#platform';
import { letOthersGiveWay } from '../device/letOthersGiveWay';
import * as localProjects from '../device/localProjects';
import { compareProjects, takeProject } from '../device/mergeRemoteProjects';
import { damagedProjects, listProjectSummaries } from '../device/projectSummaries';
import { keepUnsavedProject } from '../device/unsavedProjects';
import { browserHost } from './browserHost';
import { browserServer } from './browserServer';
import type { RoomLoaders } from './otherRooms';
import type { HistoryEntry } from './pages/HistoryEntry';
import { isOutdated } from './pages/isOutdated';
import type { StudioServices } from './StudioServices';

/** What a studio needs to run in this page. */
export function browserServices(rooms: RoomLoaders): StudioServices {
  return {
    rooms,
    host: browserHost,
    server: browserServer,
    device: {
      ...localProjects,
      letOthersGiveWay,
      listProjectSummaries,
      damagedProjects,
      compareProjects,
      takeProject,
      fillSpaceReserve,
      keepUnsavedProject,
      watchLocalProjects: watchStoredChanges,
    },
    pluginLinkOrigin: deployment.pluginLinkOrigin,
    earlierOrigins,
    clock: pageClock,
    // Looked up at each use: where a browser forbids to store, the mere name fails.
    storage: {
      getItem: (key) => localStorage.getItem(key),
      setItem: (key, value) => localStorage.setItem(key, value),
      removeItem: (key) => localStorage.removeItem(key),
    },
    windowStorage: {
      getItem: (key) => sessionStorage.getItem(key),
      setItem: (key, value) => sessionStorage.setItem(key, value),
      removeItem: (key) => sessionStorage.removeItem(key),
    },
    surroundings: {
      events: window,
      origin: () => location.origin,
      query: () => location.search,
      fragment: () => location.hash,
      // Passes the entry's own state on, so `current` gives the same afterwards. Emptying
      // `location.hash` instead would add a step to the history and leave a lone `#`.
      removeFragment: () => history.replaceState(history.state, '', location.pathname + location.search),
      history: {
        current: () => history.state,
        add: (entry) => history.pushState(entry, '', addressOf(entry)),
        replace: (entry) => history.replaceState(entry, '', addressOf(entry)),
        go: (steps) => history.go(steps),
      },
      // Goes by the main pointer and not by the size, so a touch tablet counts too.
      isOnPhone: () => matchMedia('(pointer: coarse)').matches,
      isVisible: () => document.visibilityState === 'visible',
      // Only the negative is certain: a browser that calls itself online may still not reach the
      // server.
      isOffline: () => !navigator.onLine,
      isOutdated,
      reload: () => location.reload(),
      // True means that a dialog was open and got the key, not that it has closed.
      closeTopDialog() {
        if (!isModalOpen()) return false;
        pressEscape(document);
        return true;
      },
      // A menu that is already inert is passed over. The result is true only if a handler
      // cancelled the key; a menu that ignores it counts as not closed.
      closeMenu() {
        const menu = document.querySelector('[role="menu"]:not([inert])');
        // It takes the key for itself.
        return menu !== null && !pressEscape(menu);
      },
    },
  };
}

/** The studio begins with the page that its address names: whoever reloads a design finds it among the designs. */
function addressOf({ screen }: HistoryEntry): string {
  // Starts from the present query, so other parameters outlive a change of screen:
  // `?a=1&workspace=design` becomes `?a=1` on any other page. A design page with a `projectId`
  // loses the parameter as well.
  const query = new URLSearchParams(location.search);
  if (screen?.page === 'design' && !screen.projectId) query.set('workspace', 'design');
  else query.delete('workspace');
  const search = String(query);
  // The question mark comes only with a query, so that removing the last parameter leaves the bare
  // path.
  return `${location.pathname}${search && `?${search}`}${location.hash}`;
}

/**
 * Handlers run before this returns, and it gives false once one of them has called
 * `preventDefault`. Without `cancelable` that call would do nothing and the result would always be
 * true; without `bubbles` listeners further up would miss the key.
 */
function pressEscape(target: Node): boolean {
  return target.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true }));
}
