import { createStore } from 'zustand/vanilla';
import { createAccount } from './account/createAccount';
import { createAddons } from './addons/createAddons';
import { createCommunity } from './community/createCommunity';
import { createDesign } from './designs/createDesign';
import { createImports } from './imports/createImports';
import { initialState } from './initialState';
import { createLibrary } from './library/createLibrary';
import { openRooms } from './otherRooms';
import { createPages } from './pages/createPages';
import { createCards } from './projects/createCards';
import { createEditorCallbacks } from './projects/createEditorCallbacks';
import { createProjects } from './projects/createProjects';
import type { Studio } from './Studio';
import type { StudioServices } from './StudioServices';
import { startStudio } from './startStudio';

/** The studio behind all pages. It needs no page itself: everything outside comes as a service. */
export function createStudio(services: StudioServices): Studio {
  const store = createStore(() => initialState(services));
  // The duties reach one another through this object, which is whole before the first of them runs.
  const studio = {
    store,
    services,
    rooms: openRooms(services.rooms),
    get state() {
      return store.getState();
    },
    start: () => startStudio(studio),
  } as Studio;
  return Object.assign(studio, {
    pages: createPages(studio),
    account: createAccount(studio),
    library: createLibrary(studio),
    projects: createProjects(studio),
    cards: createCards(studio),
    editor: createEditorCallbacks(studio),
    imports: createImports(studio),
    addons: createAddons(studio),
    community: createCommunity(studio),
    design: createDesign(studio),
  });
}
