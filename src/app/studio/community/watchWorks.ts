import { failureMessage } from '#platform';
import { identityOf } from '../AccountContext';
import type { Studio } from '../Studio';
import type { CommunityTab, StudioState } from '../StudioState';
import { watchState } from '../watchState';
import { loadPart, withListed } from './listedWorks';

/** A search begins this long after the last letter; what is there without one is wanted at once. */
const searchDelayMs = 200;

/** Loads the community's works whenever a page shows them and something changed what it should show. Until they are there, those loaded last stay. */
export function watchWorks(studio: Studio): () => void {
  let owner = '';
  /** For which visit of a page the saved works were loaded: no search changes them. */
  let savedFor: readonly unknown[] = [];
  return watchState(
    studio,
    (state) => [showsWorks(state), state.searchText, state.account, state.page, state.homeTab],
    (state) => {
      if (!showsWorks(state)) {
        savedFor = [];
        return;
      }
      const user = identityOf(state.account);
      if (user !== owner) studio.store.setState({ savedWorks: [], ownWorks: [] });
      owner = user;
      const visit = [state.account, state.page, state.homeTab];
      const hasSaved = visit.every((value, k) => value === savedFor[k]);
      return loadWorks(studio, hasSaved, () => {
        savedFor = visit;
      });
    },
  );
}

function showsWorks({ page, homeTab, communitySection }: StudioState): boolean {
  return page === 'community' ? communitySection === 'works' : page === 'home' && homeTab !== 'recent';
}

/** Loads the works for the present search; the result gives that up. Each list shows as soon as it is there. */
function loadWorks({ state, store, services }: Studio, hasSaved: boolean, onSaved: () => void): () => void {
  const search = new AbortController();
  const { signal } = search;
  async function show(tab: CommunityTab): Promise<void> {
    const { works, nextCursor } = await loadPart(services.server, tab, state, null, signal);
    if (signal.aborted) return;
    store.setState((now) => withListed(now, tab, works, nextCursor));
    if (tab === 'saved') onSaved();
  }
  // What is listed of another search doesn't go on with this one.
  const nextWorks = { ...state.nextWorks, templates: null, yours: null };
  store.setState({ isLoadingWorks: true, communityError: '', nextWorks });
  const cancelDelay = services.clock.after(state.searchText ? searchDelayMs : 0, async () => {
    try {
      await Promise.all([show('templates'), show('yours'), hasSaved || show('saved')]);
      if (!signal.aborted) store.setState({ isLoadingWorks: false });
    } catch (failure) {
      if (!signal.aborted) store.setState({ communityError: failureMessage(failure), isLoadingWorks: false });
    }
  });
  return () => {
    search.abort();
    cancelDelay();
    store.setState({ isLoadingWorks: false });
  };
}
