import { type Clock, isAbort } from '#platform';
import type { LocalProjectRecord } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import { shownCloudDesigns } from '../designs/shownCloudDesigns';
import type { Studio } from '../Studio';
import { type createVersionQuestions, longestQuestionMs } from './createVersionQuestions';
import type { OwnItem } from './openItem';

/** What this device has of a project or design. */
interface StoredCopy {
  dirty: boolean;
  conflict?: boolean | undefined;
  baseVersion?: number | undefined;
}

/** Whoever opens a project waits no longer for its newer version. */
const longestWaitMs = 10_000;

/** After so long they read what they wait for. */
const silentWaitMs = 1000;
const newestIsComing = 'Загружаем последнюю версию проекта…';

/** Has what is opened go on from the newest version in the cloud. */
export function createNewestVersions(studio: Studio, { mayAsk, ask }: ReturnType<typeof createVersionQuestions>) {
  const { clock, device } = studio.services;

  /** The version that the cloud had when everything was last compared; 0 unless this device may lack it. */
  function listedVersion({ id, context, isDesign }: OwnItem): number {
    if (!isDesign) return studio.library.lackedVersion(id, context);
    return shownCloudDesigns(studio.state).find((design) => design.id === id)?.version ?? 0;
  }

  /**
   * Has this device get what the cloud has of something that is about to be opened. Where it has no copy yet, that takes as long as it takes;
   * otherwise only a newer version is worth the wait, and whatever comes later is taken over by what is open by then. Tells whether the cloud has
   * something else than the device had.
   */
  async function getNewest(
    id: string,
    context: AccountContext,
    stored?: StoredCopy,
    isDesign = false,
  ): Promise<boolean> {
    const item = { id, context, isDesign };
    // The edits of a conflict stay in any case.
    if (!mayAsk(context) || stored?.conflict) return false;
    if (!stored) {
      await ask(item, { isMissing: true, isOn: () => true });
      return true;
    }
    let hasOther = false;
    const isNewerKnown = !stored.dirty && listedVersion(item) > (stored.baseVersion ?? 0);
    let isWaiting = true;
    await new Promise<void>((resolve) => {
      const end = () => {
        isWaiting = false;
        cancel();
        cancelNotice();
        resolve();
      };
      let cancel = afterListening(clock, isNewerKnown ? longestWaitMs : longestQuestionMs, end);
      let cancelNotice = () => {};
      const expectNewer = () => {
        hasOther = true;
        if (!isWaiting) return;
        cancel();
        // A design shows that it is on its way.
        if (isDesign) return;
        cancel = afterListening(clock, longestWaitMs, end);
        cancelNotice = clock.after(silentWaitMs, () => studio.pages.notify(newestIsComing));
      };
      ask(item, { isOn: () => isWaiting, expectNewer, end })
        .catch((failure) => isAbort(failure) || console.warn('It opens as this device has it:', failure))
        .finally(end);
    });
    if (studio.state.notice === newestIsComing) studio.pages.hideNotice();
    return hasOther;
  }

  return {
    getNewest,
    /** A project as it is now, here or in the cloud. */
    async readNewestProject(id: string, context: AccountContext): Promise<LocalProjectRecord> {
      const stored = await device.readLocalProject(id, context.scope);
      await getNewest(id, context, stored);
      const newest = await device.readLocalProject(id, context.scope);
      if (!newest) throw new Error('Проект удалён');
      return newest;
    },
  };
}

/** Runs something after some time in which the page could hear an answer: while it loads an editor, it hears nothing for a second or more. */
function afterListening(clock: Clock, delayMs: number, run: () => void): () => void {
  const stepMs = 100;
  let cancel = () => {};
  const wait = (leftMs: number) => {
    cancel = clock.after(stepMs, () => (leftMs > stepMs ? wait(leftMs - stepMs) : run()));
  };
  wait(delayMs);
  return () => cancel();
}
