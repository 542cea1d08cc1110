import type { StoreApi } from 'zustand/vanilla';
import type { AnimationProject, ProjectFormat } from '#animation/document';
import type { EditorCallbacks, SnapshotRef } from '#animation/editor/ui';
import type { AccountUser, ServerConfig } from '#platform';
import type { AccountContext } from './AccountContext';
import type { Addons } from './addons/createAddons';
import type { Community } from './community/createCommunity';
import type { Design } from './designs/createDesign';
import type { Rooms } from './otherRooms';
import type { Pages } from './pages/createPages';
import type { Cards } from './projects/createCards';
import type { CollaborationRoom } from './rooms/CollaborationRoom';
import type { ListedDesign } from './rooms/DesignRoom';
import type { StudioServices } from './StudioServices';
import type { OpenWork, SignInProvider, StudioState } from './StudioState';

/**
 * The studio behind all its pages. Screens show a slice of `state` and call the operations, which stand under the duty they belong to.
 * None needs its object, so each can be handed on as a callback. Operations marked "shows failures" never reject: the notice line tells.
 */
export interface Studio {
  /** The values of this moment. */
  readonly state: Readonly<StudioState>;
  readonly store: StoreApi<StudioState>;
  readonly services: StudioServices;
  readonly rooms: Rooms;
  /** Begins to listen to the window, opens what the address asks for and refreshes the account. The result ends all of it. */
  start(): () => void;

  readonly pages: Pages;
  readonly account: AccountOperations;
  readonly library: LibraryOperations;
  readonly projects: ProjectOperations;
  readonly cards: Cards;
  /** What the animation editor is given, as it stands. */
  readonly editor: EditorCallbacks;
  readonly imports: ImportOperations;
  readonly addons: Addons;
  readonly community: Community;
  readonly design: Design;
}

export interface AccountOperations {
  /** Whether results for this context may still be used. */
  isAccountCurrent(context: AccountContext): boolean;
  /** A test for a screen: true for as long as the account and the user of this moment stay the same. */
  watchAccount(): () => boolean;
  requireLogin(): void;
  closeWelcome(): void;
  /** From the welcome screen to the settings of the server connection. */
  openConnectionSettings(): void;
  /** The ways to sign in that both the server and the host shell offer. */
  signInProviders(config: ServerConfig): Record<SignInProvider, boolean>;
  onLogin(provider: SignInProvider): Promise<void>;
  cancelSignIn(): void;
  /** Shows failures. */
  logOut(): Promise<void>;
  /** Fills the settings' address field. */
  typeServerAddress(address: string): void;
  /** Connects the server in the address field. Shows failures. */
  connectServer(): Promise<void>;
  /** Deletes the account, if it is still the one of the user for whom the dialog was opened. Rejects with the dialog's message. */
  onDelete(userId: string): Promise<void>;
  onUserChanged(user: AccountUser): void;
  refreshAccount(): Promise<void>;
  /** Asks the server who is signed in, at most every 1.2 seconds. Never fails. */
  checkAccountActivity(): Promise<void>;
  /** Forgets everything listed for the account. */
  clearAccountLists(): void;
  loadLocalProjects(context: AccountContext): Promise<void>;
}

export interface LibraryOperations {
  saveProjectLocally(project: AnimationProject): Promise<void>;
  /** Saves on the device, then in the cloud. A failure after the first step carries `localSaved`. */
  saveProject(project: AnimationProject): Promise<void>;
  /** Uploads a project or a design after what is already queued for it; does nothing when there is nothing to send. */
  queueCloudUpload(id: string, context: AccountContext, isDesign?: boolean): Promise<void>;
  /** Uploads a design. Shows failures. */
  persistDesign(id: string, context: AccountContext): Promise<void>;
  /** Waits until no upload is on its way, however they end. */
  waitForUploads(): Promise<void>;
  /** Deletes a project or a design on the device and in the cloud, if it is still as the screen showed it. */
  deleteLibraryItem(item: LibraryItem, context: AccountContext): Promise<void>;
  /** Compares this device with the cloud at once and every 25 seconds, whenever nothing is open; the result ends that. */
  keepInSync(): () => void;
  /** Compares this device with the cloud where something changed; does nothing while projects can't be synced. */
  sync(): Promise<void>;
  /** Compares all. Fails while the account's projects can't be synced. */
  forceSync(context: AccountContext): Promise<void>;
  /** Drops a running comparison; the next one starts from the beginning. */
  invalidateSync(): void;
  /** Takes in what the server says to an upload, so that this device needn't ask what it changed itself. */
  noteOwnChange(context: AccountContext, answer: unknown): void;
}

/** What the user deletes, as the screen showed it. */
export type LibraryItem = { project: AnimationProject } | { design: ListedDesign };

export interface ProjectOperations {
  readonly snapshotRef: SnapshotRef;
  /** Opens a project in the editor. What was open is saved first, and stays open when this fails. */
  openProject(project: AnimationProject, options?: OpenOptions): Promise<void>;
  openRoom(room: CollaborationRoom): Promise<void>;
  makeProjectCollaborative(project: AnimationProject): Promise<void>;
  /** Saves and closes what is open; `next` then tells, in the same step, what the editor shows, which may be what is open. */
  replaceOpenWork(next: () => OpenWork | null): Promise<void>;
  /** Saves what is open and returns to the pages. `inSameStep` runs before anything else can be opened. */
  closeProject(inSameStep?: () => void): Promise<void>;
  /** Saves the open design and the open project, with every edit that comes in meanwhile. */
  flushOpenWork(): Promise<void>;
  /** Saves an edit of the open project on the device. False when it went into a copy, because another window had changed the project. */
  saveOpenProject(project: AnimationProject): Promise<boolean>;
  /** Goes on with what another window has made of the open project. `announced` names the state that the device is said to hold. */
  followDevice(announced?: string): Promise<void>;
  /** For a page that ends and can't wait: the next page saves the open project. */
  keepUnsavedWork(): void;
  /** Shows the host shell's sheet for a new project, else the studio's dialog. Shows failures. */
  startNewProject(): Promise<void>;
  /** Shows failures. */
  createProjectFromDialog(project: AnimationProject, context?: AccountContext): Promise<void>;
  /** Shows failures. */
  openMainMenu(): Promise<void>;
  /** Saves every project of the account as a file. Shows failures. */
  exportBackup(): Promise<void>;
  /** Asks for the template publish form, or first for the sign-in. */
  publishTemplate(project: AnimationProject): void;
  /** Opens a new project in a template's format. Shows failures. */
  startTemplate(format: ProjectFormat): Promise<void>;
}

export interface OpenOptions {
  /** Opens a copy with ids of its own. */
  asCopy?: boolean;
  /** Opens what the device holds under the project's id. */
  fromStore?: boolean;
  /** The account that the project is for; the current one when absent. */
  context?: AccountContext;
}

/** All but `importAfterEffects` show failures. */
export interface ImportOperations {
  /** Ties a hidden file input to its purpose; made for `ref`. The result unties it. */
  registerChooser(kind: FileChooser, input: { click(): void } | null): () => void;
  chooseFile(kind: FileChooser): void;
  /** The names of the files that the studio can read by now, for the input's `accept`. */
  acceptedNames(kind: FileChooser): string;
  importProjectFile(file?: File): Promise<void>;
  optimizeTgsFile(file?: File): Promise<void>;
  importFigmaFile(file?: File): Promise<void>;
  addUiKit(text: string): Promise<void>;
  createFromFigmaReview(): Promise<void>;
  /** Opens what the After Effects sheet made of its file, which shows the failures. */
  importAfterEffects(project: AnimationProject): Promise<void>;
}

export type FileChooser = 'project' | 'sticker' | 'addon' | 'figma';
