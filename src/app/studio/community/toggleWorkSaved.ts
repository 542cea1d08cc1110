/*
 * Asks the server to switch a work's saved mark, then brings the lists, the open detail view and
 * the notice in line with the answer. Nothing changes on screen before the answer or after a
 * change of account.
 */
import type { CommunityWork } from '#platform';
import { without } from '../library/listProject';
import type { Studio } from '../Studio';

/** Saves a work for the user, or no longer, as the server decides. */
export async function toggleWorkSaved(studio: Studio, work: CommunityWork): Promise<void> {
  const context = studio.state.account;
  if (!context.user) return studio.account.requireLogin();
  const { saved } = await studio.services.server.toggleSavedWork(work.id);
  if (!studio.account.isAccountCurrent(context)) return;

  const { works, savedWorks, overlays } = studio.state;
  const others = without(savedWorks, work.id);
  // The count moves by one and stops at zero: 0 saves less one stays 0.
  studio.store.setState({
    works: works.map((shown) =>
      shown.id === work.id ? { ...shown, saved, saves: Math.max(0, shown.saves + (saved ? 1 : -1)) } : shown,
    ),
    savedWorks: saved ? [{ ...work, saved }, ...others] : others,
  });
  if (overlays.workDetail?.id === work.id) studio.pages.openOverlay('workDetail', { ...work, saved });
  studio.pages.notify(saved ? 'Работа добавлена в сохранённые' : 'Работа удалена из сохранённых');
}
