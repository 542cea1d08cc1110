import { generateId } from '#basics';
import { type CommunityWork, markSaved } from '#cloud';
import { isGone } from '#platform';
import { attempt } from '../attempt';
import { listProject, without } from '../library/listProject';
import { watchPlace } from '../pages/watchPlace';
import type { Studio } from '../Studio';
import type { CommunityTab } from '../StudioState';
import { listedWorks, loadPart, withListed } from './listedWorks';

/** What users do with the works of others and with their own. */
export function createWorks(studio: Studio) {
  /** The ids of copies that were asked for, by their works, until they are there. Asked for again, a copy that the server has made already comes back. */
  const copyIds = new Map<string, string>();
  /** The lists whose next parts are on their way. */
  const loading = new Set<CommunityTab>();

  /** Takes a work that the community no longer has off the lists, and closes what speaks of it. */
  function dropWork(id: string): void {
    studio.store.setState(({ works, savedWorks, ownWorks }) => ({
      works: without(works, id),
      savedWorks: without(savedWorks, id),
      ownWorks: without(ownWorks, id),
    }));
    studio.pages.closeAbout('workDetail', id);
  }

  /** What is asked of the server about a work. If it was taken back meanwhile, it goes from here, too. */
  async function askAbout<Answer>(id: string, request: Promise<Answer>): Promise<Answer> {
    const context = studio.state.account;
    return request.catch((failure) => {
      if (isGone(failure) && studio.account.isAccountCurrent(context)) dropWork(id);
      throw failure;
    });
  }

  return {
    openWork(work: CommunityWork): void {
      studio.pages.openOverlay('workDetail', work);
      studio.services.server.countView('work', work.id).catch(() => {}); // a number that lacks one is no loss
    },
    /** Loads what follows in a list. */
    async loadMoreWorks(list: CommunityTab): Promise<void> {
      if (loading.has(list)) return;
      loading.add(list);
      await loadNextPart(studio, list);
      loading.delete(list);
    },
    /** Saves a work for the user, or no longer if it was saved. */
    toggleWorkSaved: (work: CommunityWork) =>
      attempt(studio, async () => {
        const context = studio.state.account;
        if (!context.user) return studio.account.requireLoginFor({ work: { id: work.id, purpose: 'save' } });
        const { saved } = await askAbout(work.id, studio.services.server.toggleSavedWork(work.id, !work.saved));
        if (!studio.account.isAccountCurrent(context)) return;

        const withMark = (shown: CommunityWork) => (shown.id === work.id ? markSaved(shown, saved) : shown);
        const { works, savedWorks, ownWorks, overlays } = studio.state;
        const others = without(savedWorks, work.id);
        studio.store.setState({
          works: works.map(withMark),
          ownWorks: ownWorks.map(withMark),
          savedWorks: saved ? [withMark(work), ...others] : others,
        });
        if (overlays.workDetail?.id === work.id) studio.pages.openOverlay('workDetail', withMark(overlays.workDetail));
        studio.pages.notify(saved ? 'Работа добавлена в сохранённые' : 'Работа удалена из сохранённых');
      }),
    /** Makes the user's own editable copy of a work. It opens unless they have gone on to something else meanwhile. */
    forkWork: ({ id }: Pick<CommunityWork, 'id'>) =>
      attempt(studio, async () => {
        const { account, services, store } = studio;
        const context = studio.state.account;
        if (!context.user) return account.requireLoginFor({ work: { id, purpose: 'use' } });
        const hasStayed = watchPlace(studio);
        store.setState({ isForking: true });
        try {
          const copyId = copyIds.get(id) ?? generateId();
          copyIds.set(id, copyId);
          const { project: copy } = await askAbout(id, services.server.forkCommunityWork(id, copyId));
          copyIds.delete(id);
          if (!account.isAccountCurrent(context)) return;
          await services.device.storeRemoteProject(copy, context.scope);
          if (!account.isAccountCurrent(context)) return;
          if (hasStayed()) {
            studio.pages.closeOverlay('workDetail');
            await studio.projects.openProject(copy.project, { context });
          } else listProject(studio, copy.project);
          studio.pages.notify('Редактируемая копия добавлена в ваши проекты');
        } finally {
          store.setState({ isForking: false });
        }
      }),
    /** Takes the user's own work out of the community. */
    withdrawWork: ({ id }: CommunityWork) =>
      attempt(studio, async () => {
        const context = studio.state.account;
        await studio.services.server.deleteCommunityWork(id);
        if (!studio.account.isAccountCurrent(context)) return;
        dropWork(id);
        studio.pages.notify('Публикация снята');
      }),
    /** After a report or a blocked author: closes the work and loads the lists again. */
    workReported(): Promise<void> {
      studio.pages.closeOverlay('workDetail');
      return attempt(studio, () => studio.account.refreshAccount());
    },
  };
}

function loadNextPart(studio: Studio, list: CommunityTab): Promise<void> {
  return attempt(studio, async () => {
    const { store, services } = studio;
    const { nextWorks, searchText, account } = studio.state;
    const cursor = nextWorks[list];
    if (!cursor) return;
    const part = new AbortController();
    // Another search or account has other lists, and so has the same one when it was loaded anew.
    const endWatch = store.subscribe((now) => {
      if (now.nextWorks[list] !== cursor || now.searchText !== searchText || now.account !== account) part.abort();
    });
    try {
      const { works, nextCursor } = await loadPart(services.server, list, studio.state, cursor, part.signal);
      if (part.signal.aborted) return;
      const listed = listedWorks(studio.state, list);
      const others = works.filter(({ id }) => listed.every((work) => work.id !== id));
      store.setState((now) => withListed(now, list, [...listed, ...others], nextCursor));
    } catch (failure) {
      if (!part.signal.aborted) throw failure;
    } finally {
      endWatch();
    }
  });
}
