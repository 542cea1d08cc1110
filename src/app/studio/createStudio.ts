/*
 * Builds the one object through which the parts of the studio reach each other. The store is
 * created first from the services, and each part is then handed to withDuties as a factory that
 * takes the studio. A factory may read the store as soon as it runs, as createDesign does, so the
 * store belongs in the first object.
 */
import { createStore } from 'zustand/vanilla';
import { withDuties } from '#platform';
import { createAccount } from './account/createAccount';
import { createAddons } from './addons/createAddons';
import { createCommunity } from './community/createCommunity';
import { createDesign } from './designs/createDesign';
import { createImports } from './imports/createImports';
import { initialState } from './initialState';
import { createLibrary } from './library/createLibrary';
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
  const studio: Studio = withDuties(
    {
      store,
      services,
      rooms: { load: (name) => services.rooms[name](), loaderOf: (name) => services.rooms[name] },
      // Read anew at each access, so whoever holds the studio sees the present state; a
      // destructured state stays as it was.
      get state() {
        return store.getState();
      },
      start: () => startStudio(studio),
    },
    {
      pages: createPages,
      account: createAccount,
      library: createLibrary,
      projects: createProjects,
      cards: createCards,
      editor: createEditorCallbacks,
      imports: createImports,
      addons: createAddons,
      community: createCommunity,
      design: createDesign,
    },
  );
  return studio;
}
