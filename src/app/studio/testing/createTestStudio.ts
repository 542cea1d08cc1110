/*
 * Builds a studio with the real `createStudio` and the real device modules, and keeps the clock,
 * server, page state, history and storages in memory. The surroundings read `page` at each call,
 * so a test sets a field such as `page.isOffline` and the studio sees it the next time it asks.
 * Whole services can be replaced through `changes`, while `rooms` are filled up one by one. The
 * test gets the parts back beside the studio.
 */
import '../../texts';
import { type AccountUser, fillSpaceReserve, watchStoredChanges } from '#platform';
import { createTestClock, createTestHistory } from '#platform/testing';
import { letOthersGiveWay } from '../../device/letOthersGiveWay';
import * as localProjects from '../../device/localProjects';
import { compareProjects, takeProject } from '../../device/mergeRemoteProjects';
import { damagedProjects, listProjectSummaries } from '../../device/projectSummaries';
import { keepUnsavedProject } from '../../device/unsavedProjects';
import { createStudio } from '../createStudio';
import type { RoomLoaders } from '../otherRooms';
import type { StudioServices } from '../StudioServices';
import { createTestRooms } from './createTestRooms';
import { createTestServer } from './createTestServer';
import { holdable } from './holdable';

export const anna: AccountUser = { id: 'anna', username: 'anna', avatarUrl: null };
export const boris: AccountUser = { id: 'boris', username: 'boris', avatarUrl: null };

/**
 * Rooms may be given in part, so they are taken out of `changes` and completed by
 * `createTestRooms`; spread with the rest, they would replace the full set.
 */
type TestServices = Partial<Omit<StudioServices, 'rooms'> & { rooms: Partial<RoomLoaders> }>;

/** A real studio with the device's own store, around which the test holds everything else in its hand. */
export function createTestStudio(user: AccountUser | null = null, { rooms, ...changes }: TestServices = {}) {
  const clock = createTestClock();
  const server = holdable(createTestServer(user));
  const device = holdable({
    ...localProjects,
    letOthersGiveWay,
    listProjectSummaries,
    damagedProjects,
    compareProjects,
    takeProject,
    fillSpaceReserve,
    keepUnsavedProject,
    watchLocalProjects: watchStoredChanges,
  });
  const page = {
    fragment: '',
    isVisible: true,
    isOffline: false,
    hasDialog: false,
    isOnPhone: false,
    isOutdated: false,
    reloads: 0,
  };
  // The history and the studio's surroundings share this target, so an event that a test
  // dispatches here reaches the studio's listeners.
  const events = new EventTarget();
  const history = createTestHistory(events);
  // Backs `storage` only. The window's storage has a map of its own, which isn't returned.
  const stored = new Map<string, string>([['vux-welcome:v1', 'done']]);
  const savedFiles: { name: string; blob: Blob }[] = [];
  // Every test has an origin of its own, and with it its own scopes in the store that all tests share.
  const origin = `https://${crypto.randomUUID()}.test`;
  const studio = createStudio({
    clock,
    server,
    device,
    storage: storageIn(stored),
    windowStorage: storageIn(new Map()),
    surroundings: {
      events,
      origin: () => origin,
      query: () => '',
      fragment: () => page.fragment,
      removeFragment: () => {
        page.fragment = '';
      },
      history,
      isOnPhone: () => page.isOnPhone,
      isVisible: () => page.isVisible,
      isOffline: () => page.isOffline,
      isOutdated: async () => page.isOutdated,
      reload: () => void page.reloads++,
      closeMenu: () => false,
      closeTopDialog() {
        // Read before it is cleared, so the answer tells whether a dialog was there: with one
        // open, the first call gives true and the next false.
        const { hasDialog } = page;
        page.hasDialog = false;
        return hasDialog;
      },
    },
    host: {
      isNativeShell: () => false,
      canSignInWith: () => true,
      setPreferences: async () => {},
      // Returns undefined itself and not a promise, which makes the studio show its own dialog.
      presentNewProject: () => undefined,
      presentMainMenu: () => undefined,
      announcePluginLinks: () => {},
      saveBlob: async (blob, name) => savedFiles.push({ name, blob }),
    },
    rooms: createTestRooms(rooms),
    pluginLinkOrigin: '',
    earlierOrigins: () => [],
    ...changes,
  });
  // If `changes` replaces a service, the one returned here is still the one made above, which the
  // studio then doesn't use.
  return { studio, clock, server, device, page, events, history, stored, savedFiles };
}

function storageIn(stored: Map<string, string>): StudioServices['storage'] {
  return {
    // Browser storage gives null for a missing key where a Map gives undefined.
    getItem: (key) => stored.get(key) ?? null,
    setItem: (key, value) => void stored.set(key, value),
    removeItem: (key) => void stored.delete(key),
  };
}
