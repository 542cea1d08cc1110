import { type AnimationProject, isKnownThroughout } from '#animation/document';
import { fire, listen } from '#platform';
import { rememberPlace } from '../account/signInPlace';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import type { StudioServices } from '../StudioServices';

const wasUpdated = 'Студия обновилась. Работа сохранена, страница откроется заново.';

/** How long the user may read why the page opens anew. */
const readingMs = 2500;

/**
 * After the studio was updated on its server, an open page asks in vain for what it hasn't loaded yet, and gets what it can't read from newer
 * ones. Only the new page helps, so what is open is saved, and opens there again.
 */
export function followUpdates(studio: Studio): () => void {
  const { surroundings, clock } = studio.services;
  let isLeaving = false;

  async function leaveOutdatedPage(): Promise<void> {
    if (isLeaving) return;
    isLeaving = true;
    try {
      if (!(await surroundings.isOutdated())) return;
      await studio.projects.flushOpenWork();
      studio.pages.notify(wasUpdated);
      await new Promise<void>((resolve) => void clock.after(readingMs, resolve));
      await studio.projects.saveToLeave();
      rememberPlace(studio);
      surroundings.reload();
    } finally {
      isLeaving = false;
    }
  }

  const leave = () => void attempt(studio, leaveOutdatedPage);
  const endings = [
    listen(surroundings.events, { 'vite:preloadError': leave, 'frestovane-outdated': leave }),
    returnAfterChanges(studio),
  ];
  return () => {
    for (const end of endings) end();
  };
}

/** For whoever got what this page can't read: whether the server has a newer studio, to which the page then goes. */
export async function leaveIfOutdated({ surroundings }: StudioServices): Promise<boolean | undefined> {
  const isOutdated = await surroundings.isOutdated();
  if (isOutdated) fire(surroundings.events, 'frestovane-outdated');
  return isOutdated;
}

/** Fails where only a newer page understands the project, to which this one then gives way: here, edits can't go on top of it. */
export async function checkReadable(services: StudioServices, project: AnimationProject): Promise<void> {
  if (!isKnownThroughout(project) && (await leaveIfOutdated(services))) throw new Error(wasUpdated);
}

/** While the studio is developed, a changed source loads the page anew, and what was open opens again. */
function returnAfterChanges(studio: Studio): () => void {
  async function notePlace(): Promise<void> {
    await studio.projects.flushOpenWork();
    rememberPlace(studio);
  }
  import.meta.hot?.on('vite:beforeFullReload', notePlace);
  return () => import.meta.hot?.off('vite:beforeFullReload', notePlace);
}
