import type { CommunityWork } from '#platform';
import { attempt } from '../failures';
import { without } from '../library/listProject';
import type { Studio } from '../Studio';

/** What users do with the works of others and with their own. */
export const createWorks = (studio: Studio) => ({
  openWork(work: CommunityWork): void {
    studio.pages.openOverlay('workDetail', work);
    studio.services.server.countView('work', work.id).catch(() => {});
  },
  /** Saves a work for the user, or no longer, as the server decides. */
  toggleWorkSaved: (work: CommunityWork) =>
    attempt(studio, async () => {
      const context = studio.state.account;
      if (!context.user) return studio.account.requireLogin();
      const { saved } = await studio.services.server.toggleSavedWork(work.id);
      if (!studio.account.isAccountCurrent(context)) return;

      const { works, savedWorks, overlays } = studio.state;
      const others = without(savedWorks, work.id);
      studio.store.setState({
        works: works.map((shown) =>
          shown.id === work.id ? { ...shown, saved, saves: Math.max(0, shown.saves + (saved ? 1 : -1)) } : shown,
        ),
        savedWorks: saved ? [{ ...work, saved }, ...others] : others,
      });
      if (overlays.workDetail?.id === work.id) studio.pages.openOverlay('workDetail', { ...work, saved });
      studio.pages.notify(saved ? 'Работа добавлена в сохранённые' : 'Работа удалена из сохранённых');
    }),
  /** Makes the user's own editable copy of a work and opens it. */
  forkWork: ({ id }: Pick<CommunityWork, 'id'>) =>
    attempt(studio, async () => {
      const { account, services, store } = studio;
      const context = studio.state.account;
      if (!context.user) return account.requireLogin();
      store.setState({ isForking: true });
      try {
        const { project: copy } = await services.server.forkCommunityWork(id);
        if (!account.isAccountCurrent(context)) return;
        await services.device.storeRemoteProject(copy, context.scope);
        if (!account.isAccountCurrent(context)) return;
        studio.pages.closeOverlay('workDetail');
        await studio.projects.openProject(copy.project, { context });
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
      studio.store.setState(({ works }) => ({ works: without(works, id) }));
      studio.pages.closeOverlay('workDetail');
      studio.pages.notify('Публикация снята');
    }),
  /** After a report or a blocked author: closes the work and loads the lists again. */
  workReported(): Promise<void> {
    studio.pages.closeOverlay('workDetail');
    return attempt(studio, () => studio.account.refreshAccount());
  },
});
