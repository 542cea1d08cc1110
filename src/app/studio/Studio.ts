import type { StoreApi } from 'zustand/vanilla';
import type { EditorCallbacks } from '#animation/editor/ui';
import type { AccountUser, ServerConfig } from '#platform';
import type { AccountContext } from './AccountContext';
import type { Addons } from './addons/createAddons';
import type { Community } from './community/createCommunity';
import type { Design } from './designs/createDesign';
import type { Imports } from './imports/createImports';
import type { Library } from './library/createLibrary';
import type { Rooms } from './otherRooms';
import type { Pages } from './pages/createPages';
import type { Cards } from './projects/createCards';
import type { Projects } from './projects/createProjects';
import type { StudioServices } from './StudioServices';
import type { SignInProvider, StudioState } from './StudioState';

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
  readonly library: Library;
  readonly projects: Projects;
  readonly cards: Cards;
  /** What the animation editor is given, as it stands. */
  readonly editor: EditorCallbacks;
  readonly imports: Imports;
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
