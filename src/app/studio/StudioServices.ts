import type { AnimationProject } from '#animation/document';
import type {
  CommunityWork,
  MissingProjects,
  OwnSharedProject,
  ServerProject,
  SharedProjectInfo,
  WorksPart,
} from '#cloud';
import type { AccountUser, ApiRequest, Clock, EditedItem, Preferences, ServerConfig, StoredChange } from '#platform';
import type { LocalProjectRecord } from '../device/LocalProjectRecord';
import type { HeldInCloud } from '../device/letOthersGiveWay';
import type * as cloudCopies from '../device/mergeRemoteProjects';
import type { DamagedProject, LocalProjectSummary } from '../device/projectSummaries';
import type { RoomLoaders } from './otherRooms';
import type { HistoryEntry } from './pages/HistoryEntry';
import type { SignInProvider } from './StudioState';

/** All that the studio takes from outside: a page brings the real ones, a test its own. */
export interface StudioServices {
  clock: Clock;
  /** May throw where the device refuses to store. */
  storage: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;
  /** The same, forgotten with the window. */
  windowStorage: StudioServices['storage'];
  surroundings: Surroundings;
  host: Host;
  server: Server;
  device: DeviceProjects;
  rooms: RoomLoaders;
  /** The one origin whose plugin links are honoured; without it there are none. */
  pluginLinkOrigin: string;
  /** Where the server at an address was before it got that. */
  earlierOrigins(origin: string): readonly string[];
}

/** The page around the studio. */
export interface Surroundings {
  /** Carries the window's events. */
  events: EventTarget;
  origin(): string;
  /** The address's query. */
  query(): string;
  /** The address's fragment with its "#". */
  fragment(): string;
  /** Takes the fragment out of the address without a new history entry. */
  removeFragment(): void;
  /** The browser's history of this page. What an entry holds comes back with the `popstate` event. */
  history: {
    current(): unknown;
    add(entry: HistoryEntry): void;
    replace(entry: HistoryEntry): void;
    go(steps: number): void;
  };
  isVisible(): boolean;
  /** Whether fingers work on the screen, and a back key is always at hand. */
  isOnPhone(): boolean;
  /** Whether the device says that it has no network. */
  isOffline(): boolean;
  /** Whether the server has another build of the studio by now, without the files of this one; nothing when it doesn't answer. */
  isOutdated(): Promise<boolean | undefined>;
  reload(): void;
  /** Closes the topmost dialog, as Escape does; false when none is open. */
  closeTopDialog(): boolean;
  /** Closes an open menu in the same way. */
  closeMenu(): boolean;
}

/** What the host shell does for the studio, or the browser in its place. */
export interface Host {
  isNativeShell(): boolean;
  saveBlob(blob: Blob, fileName: string): Promise<unknown>;
  canSignInWith(provider: 'google' | 'apple'): boolean;
  setPreferences(preferences: Preferences): Promise<unknown>;
  /** Opens the shell's own sheet where it has one. The answer is its data, or nothing when the user closed it. */
  presentNewProject(title: string): Promise<unknown> | undefined;
  presentMainMenu(): Promise<unknown> | undefined;
  /** Tells the shell that plugin links can come now. */
  announcePluginLinks(): void;
}

export interface Server {
  /** Empty when none is set. */
  serverOrigin(): string;
  setServerAddress(address: string): Promise<void>;
  fetchApi(path: string, request?: ApiRequest): Promise<unknown>;
  /** Learns once what the server takes, by which uploads get smaller. */
  serverAbilities(): Promise<unknown>;
  /** All that this page has sent so far. */
  sentBytes(): number;
  /** Says whom the studio takes for signed in, so that changes are made for nobody else. */
  expectUser(userId: string | undefined): void;
  loadServerConfig(): Promise<ServerConfig>;

  loadSessionUser(): Promise<AccountUser | null | undefined>;
  signIn(provider: SignInProvider, signal: AbortSignal): Promise<unknown>;
  signOut(): Promise<unknown>;
  /** Whether somebody has signed out here without the server, which doesn't know it yet. */
  hasEndedSession(): boolean;
  deleteAccount(): Promise<unknown>;
  getCreator(id: string): Promise<unknown>;

  listCloudProjects(
    userId: string,
    known?: Record<string, number>,
    unsent?: Record<string, string>,
    mustBeShort?: boolean,
  ): Promise<unknown>;
  findMissingProjects(
    states: Record<string, { version: number; checksum: string }>,
    userId: string,
  ): Promise<MissingProjects | undefined>;
  /** Of somebody's projects or designs, those that came to the server in the state that this device has: the checksum of a project, the date of a design. */
  findHeldInCloud(ownerId: string, states: Record<string, string>): Promise<readonly string[]>;
  getCloudProject(id: string, userId: string, known?: number, unsent?: string): Promise<unknown>;
  uploadCloudProject(
    project: AnimationProject,
    baseVersion: number | undefined,
    userId: string,
    baseChecksum?: string,
    lostVersions?: readonly string[],
  ): Promise<unknown>;
  deleteCloudProject(id: string, version: number, userId: string, checksum?: string): Promise<unknown>;

  /** For how long the server has had its version of something that was edited from another one. */
  secondsInCloud(edited: EditedItem, userId: string): Promise<number | undefined>;

  listSharedProjects(): Promise<SharedProjectInfo[]>;
  listOwnSharedProjects(): Promise<OwnSharedProject[]>;

  searchCommunity(text: string, cursor?: string | null, giveUp?: AbortSignal): Promise<WorksPart>;
  listOwnWorks(userId: string, search: string, cursor?: string | null, giveUp?: AbortSignal): Promise<WorksPart>;
  getCommunityWork(id: string): Promise<{ work: CommunityWork }>;
  listSavedWorks(cursor?: string | null, giveUp?: AbortSignal): Promise<WorksPart>;
  toggleSavedWork(id: string, saved: boolean): Promise<{ saved: boolean }>;
  forkCommunityWork(id: string, copyId: string): Promise<{ project: ServerProject }>;
  acceptCommunityTerms(): Promise<unknown>;
  publishCommunityWork(projectId: string, title: string, description: string): Promise<{ work: CommunityWork }>;
  deleteCommunityWork(id: string): Promise<unknown>;
  togglePackageSaved(id: string, saved: boolean): Promise<unknown>;
  countView(kind: 'work', id: string): Promise<unknown>;
}

/** The projects on this device, apart for every account scope. */
export interface DeviceProjects {
  listProjectSummaries(scope: string): Promise<LocalProjectSummary[]>;
  /** Those that couldn't be read for the last summaries. */
  damagedProjects(scope: string): readonly DamagedProject[];
  hasLocalProjects(scope: string): Promise<boolean>;
  readLocalProject(id: string, scope: string): Promise<LocalProjectRecord | undefined>;
  saveLocalProject(project: AnimationProject, scope: string): Promise<void>;
  /** Keeps an edit unless the device holds another state than the one it was made from; false then. */
  saveEditedProject(project: AnimationProject, scope: string, madeFrom?: string): Promise<boolean>;
  /** Hears of every change of a project, by any window. */
  watchLocalProjects(react: (change: StoredChange) => void): () => void;
  /** For a page that ends and can't wait: the next page saves the project, over or on top of what the device has by then. */
  keepUnsavedProject(project: AnimationProject, scope: string, madeFrom: readonly AnimationProject[]): Promise<void>;
  storeRemoteProject(entry: ServerProject, scope: string): Promise<void>;
  acknowledgeLocalProject(uploaded: AnimationProject, scope: string, version: number, checksum?: string): Promise<void>;
  deleteLocalProject(id: string, scope: string, expected?: LocalProjectRecord): Promise<void>;
  /** False where the project has to lie beside another one. */
  inheritProject(id: string, from: string, scope: string): Promise<boolean>;
  giveUpConflict(copied: LocalProjectRecord): Promise<void>;
  compareProjects: typeof cloudCopies.compareProjects;
  takeProject: typeof cloudCopies.takeProject;
  /** Removes projects of another account that the cloud has whole, in favour of this scope's; false when there are none. */
  letOthersGiveWay(scope: string, heldInCloud: HeldInCloud): Promise<boolean>;
  /** Keeps room for what the user makes; false when there is none. */
  fillSpaceReserve(): Promise<boolean>;
}
