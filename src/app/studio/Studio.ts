import type { StoreApi } from 'zustand/vanilla';
import type { EditorCallbacks } from '#animation/editor/ui';
import type { Account } from './account/createAccount';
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
import type { StudioState } from './StudioState';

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
  readonly account: Account;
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
