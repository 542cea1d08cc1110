/*
 * Puts together the complete state that the studio begins with, from what is at hand without the
 * network: the page's address, the history entry, the host and the device's storage. What only the
 * server can tell starts as unreachable or not yet listed. The lists that belong to an account
 * come from a function of their own, which is spread into the rest.
 */
import { preferencesKey } from '#platform';
import { accountScope } from '../device/LocalProjectRecord';
import { accountOrigin } from './account/accountOrigin';
import { readCachedProfile } from './account/cachedProfile';
import { readEndedSession } from './account/endedSession';
import { welcomeKey } from './account/welcomeKey';
import { isFigmaBridgeSaved } from './addons/figmaBridge';
import { entryIn, isOpenWork } from './pages/HistoryEntry';
import type { StudioServices } from './StudioServices';
import type { StudioState } from './StudioState';

/** The studio as it starts: with the account that was signed in last, until the server says who it is now. */
export function initialState(services: StudioServices): StudioState {
  const { host, surroundings } = services;
  const origin = accountOrigin(services);
  // Read by origin, so a profile cached for one server isn't taken for another's. Without one the
  // scope below is made from the origin and no id.
  const user = readCachedProfile(services.storage, origin);
  // Only `?workspace=design` starts on the design page; any other value, or none, gives the home
  // page. `isReopening` needs both a host that isn't the native shell and a history entry whose
  // screen is open work.
  return {
    page: new URLSearchParams(surroundings.query()).get('workspace') === 'design' ? 'design' : 'home',
    pageSwitchCounter: 0,
    searchText: '',
    notice: '',
    noticeNumber: 0,
    overlays: isFirstRun(services.storage) ? { welcome: true } : {},

    account: { origin, user, scope: accountScope(origin, user?.id), epoch: 0 },
    isOnline: false,
    isCloudReachable: false,
    serverConfig: unreachableServerConfig,
    signIn: { provider: null, error: '' },
    endedSession: readEndedSession(services.storage),
    isAccountChanging: false,
    serverAddress: services.server.serverOrigin(),
    isConnecting: false,
    refreshGeneration: 0,
    completedGeneration: 0,

    ...emptyAccountLists(),
    isReopening: !host.isNativeShell() && isOpenWork(entryIn(surroundings.history.current())?.screen),
    openWork: null,
    comingProjectId: null,
    saveStatus: 'Сохранено на устройстве',
    homeTab: 'recent',
    designFlush: null,

    communitySection: 'works',
    communityTab: 'templates',
    works: [],
    savedWorks: [],
    ownWorks: [],
    nextWorks: { templates: null, saved: null, yours: null },
    communityError: '',
    isLoadingWorks: false,
    isForking: false,
    isOptimizingSticker: false,
    isOpeningFile: false,
    pluginRequest: null,
    packageRevision: 0,
    addons: { packs: [], installed: [], saved: [], builtIn: [] },
    isFigmaBridgeSaved: isFigmaBridgeSaved(services.storage),
  };
}

/** What the studio knows of an account's projects and designs before it has listed any. */
export function emptyAccountLists() {
  // Made anew on each call, so that no two states share an array or the Set. `satisfies` checks
  // the fields but keeps them required, which the spread above relies on.
  return {
    projects: [],
    damagedProjects: [],
    storageFailure: '',
    areProjectsListed: false,
    sharedProjects: [],
    isCloudListed: false,
    isCloudSilent: false,
    awaitedProjects: 0,
    isDeviceFull: false,
    backup: null,
    backupGaps: '',
    hasGuestProjects: false,
    hasGuestDesigns: false,
    conflictIds: new Set(),
    openProjectMenu: null,
    activeDesignId: null,
    cloudDesigns: null,
  } satisfies Partial<StudioState>;
}

export const unreachableServerConfig = { telegramConfigured: false, videoExport: false };

/**
 * True only if neither key is stored: saved preferences alone are enough to skip the welcome.
 */
function isFirstRun(storage: StudioServices['storage']): boolean {
  try {
    return storage.getItem(welcomeKey) === null && storage.getItem(preferencesKey) === null;
  } catch {
    // Storage that throws says nothing of earlier visits. Counting that as a first run could greet
    // the same person at each start.
    return false;
  }
}
