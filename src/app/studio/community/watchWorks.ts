import type { WorksPart } from '#cloud';
import { failureMessage } from '#platform';
import { identityOf } from '../AccountContext';
import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';
import { watchState } from '../watchState';

/** A search begins this long after the last letter; what is there without one is wanted at once. */
const searchDelayMs = 200;

/** Loads the community's works whenever a page shows them and something changed what it should show. Until they are there, those loaded last stay. */
export function watchWorks(studio: Studio): () => void {
  let owner = '';
  return watchState(
    studio,
    (state) => [showsWorks(state), state.searchText, state.account, state.page, state.homeTab],
    (state) => {
      if (!showsWorks(state)) return;
      const user = identityOf(state.account);
      if (user !== owner) studio.store.setState({ savedWorks: [], ownWorks: [] });
      owner = user;
      return loadWorks(studio);
    },
  );
}

function showsWorks({ page, homeTab, communitySection }: StudioState): boolean {
  return page === 'community' ? communitySection === 'works' : page === 'home' && homeTab !== 'recent';
}

/** Loads the works for the present search; the result gives that up. */
function loadWorks({ state, store, services }: Studio): () => void {
  const { server, clock } = services;
  const { searchText, account } = state;
  let isWanted = true;
  store.setState({ isLoadingWorks: true, communityError: '' });
  const cancelDelay = clock.after(searchText ? searchDelayMs : 0, async () => {
    try {
      const { user } = account;
      const ownLists = user ? [server.listSavedWorks(), server.listOwnWorks(user.id, searchText)] : [nothing, nothing];
      const [{ works }, saved, own] = await Promise.all([server.searchCommunity(searchText), ...ownLists]);
      if (!isWanted) return;
      store.setState({
        works,
        savedWorks: saved.works,
        ownWorks: own.works,
        nextWorks: { saved: saved.nextCursor ?? null, yours: own.nextCursor ?? null },
        isLoadingWorks: false,
      });
    } catch (failure) {
      if (isWanted) store.setState({ communityError: failureMessage(failure), isLoadingWorks: false });
    }
  });
  return () => {
    isWanted = false;
    cancelDelay();
    store.setState({ isLoadingWorks: false });
  };
}

const nothing: WorksPart = { works: [] };
