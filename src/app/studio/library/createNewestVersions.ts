import { type Clock, isAbort, isUnknownRequest, listen } from '#platform';
import type { LocalProjectRecord } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import { shownCloudDesigns } from '../designs/shownCloudDesigns';
import { repeat } from '../repeat';
import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';
import { watchState } from '../watchState';
import { askForDesign, askForProject, type Question } from './askForNewest';
import { isSessionKnown } from './isSessionKnown';
import { cloudUploadKey, type UploadQueue } from './UploadQueue';

/** A project or a design, and the account that it belongs to. */
interface Item {
  id: string;
  context: AccountContext;
  isDesign: boolean;
}

/** What this device has of it. */
interface StoredCopy {
  dirty: boolean;
  conflict?: boolean | undefined;
  baseVersion?: number | undefined;
}

/** Whoever opens something waits no longer to hear whether the cloud has a newer version of it. */
const longestQuestionMs = 2000;

/** Nor for the newer version of a project itself. */
const longestWaitMs = 10_000;

/** After so long they read what they wait for. */
const silentWaitMs = 1000;
const newestIsComing = 'Загружаем последнюю версию проекта…';

const renewalIntervalMs = 25_000;

/** Whoever touches a window after so long may have been at another device, though this window never heard of that. */
const restMs = 10_000;

/** A server that can only send all projects whole is asked for them no more often. */
const longListIntervalMs = 90_000;

/** Has what is opened, and what lies open, go on from the newest version in the cloud. */
export function createNewestVersions(studio: Studio, queue: UploadQueue) {
  const { clock, device, server, surroundings } = studio.services;
  /** The account whose server can't tell versions alone, and when it was asked last. */
  let longList: { epoch: number; askedAt: number } | undefined;
  const renewed = new Set<string>();

  /** Whether the cloud can be asked, as far as this device knows. */
  function mayAsk({ user }: AccountContext): boolean {
    const isReachable = studio.state.isCloudReachable || !isSessionKnown(studio.state);
    return user !== null && isReachable && surroundings.isVisible() && !surroundings.isOffline();
  }

  /** The version that the cloud had when everything was last compared; 0 unless this device may lack it. */
  function listedVersion({ id, context, isDesign }: Item): number {
    if (!isDesign) return studio.library.lackedVersion(id, context);
    return shownCloudDesigns(studio.state).find((design) => design.id === id)?.version ?? 0;
  }

  /** `isWaiting` holds as long as it isn't shown before the answer; `endWait` is told when nobody should wait for that. */
  async function ask(item: Item, isWaiting: () => boolean, expectNewer = () => {}, endWait = () => {}): Promise<void> {
    const { id, context, isDesign } = item;
    await untilSessionIsKnown();
    if (!context.user || !studio.state.isCloudReachable) return;
    const key = cloudUploadKey(context, isDesign, id);
    const question: Question = {
      id,
      context,
      userId: context.user.id,
      isCurrent: () => studio.account.isAccountCurrent(context) && !queue.deleting.has(key),
      isOpen: () => !isWaiting() && openItem(studio.state)?.id === id,
      untilSent: () => queue.settled(key),
      expectNewer,
    };
    if (isDesign) return askForDesign(studio, question);
    await askForProject(studio, question, (known, unsent) => listVersions(question, endWait, known, unsent));
  }

  async function listVersions(
    { context: { epoch }, userId }: Question,
    endWait: () => void,
    known: Record<string, number>,
    unsent: Record<string, string>,
  ): Promise<unknown> {
    if (longList?.epoch !== epoch)
      try {
        return await server.listCloudProjects(userId, known, unsent, true);
      } catch (failure) {
        if (!isUnknownRequest(failure)) throw failure;
        longList = { epoch, askedAt: Number.NEGATIVE_INFINITY };
      }
    endWait();
    if (clock.now() - longList.askedAt < longListIntervalMs) throw new DOMException('', 'AbortError');
    longList.askedAt = clock.now();
    return server.listCloudProjects(userId);
  }

  /** A page that has just come asks who is signed in before anything else. */
  async function untilSessionIsKnown(): Promise<void> {
    if (isSessionKnown(studio.state)) return;
    await new Promise<void>((resolve) => {
      const goOn = () => {
        cancel();
        endWatch();
        resolve();
      };
      const cancel = clock.after(longestQuestionMs, goOn);
      const endWatch = studio.store.subscribe((state) => isSessionKnown(state) && goOn());
    });
  }

  /** Has what is open take over what other devices have saved. Nobody waits for it. */
  async function renewOpen(): Promise<void> {
    const item = openItem(studio.state);
    if (!item || renewed.has(item.id) || !mayAsk(item.context)) return;
    renewed.add(item.id);
    await ask(item, () => false).catch(() => {}); // the next question comes soon
    renewed.delete(item.id);
  }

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
      await ask(item, () => true);
      return true;
    }
    let hasOther = false;
    const isNewerKnown = !stored.dirty && listedVersion(item) > (stored.baseVersion ?? 0);
    let isWaiting = true;
    await new Promise<void>((resolve) => {
      const endWait = () => {
        isWaiting = false;
        cancel();
        cancelNotice();
        resolve();
      };
      let cancel = afterListening(clock, isNewerKnown ? longestWaitMs : longestQuestionMs, endWait);
      let cancelNotice = () => {};
      const expectNewer = () => {
        hasOther = true;
        if (!isWaiting) return;
        cancel();
        // A design shows that it is on its way.
        if (isDesign) return;
        cancel = afterListening(clock, longestWaitMs, endWait);
        cancelNotice = clock.after(silentWaitMs, () => studio.pages.notify(newestIsComing));
      };
      ask(item, () => isWaiting, expectNewer, endWait)
        .catch((failure) => isAbort(failure) || console.warn('It opens as this device has it:', failure))
        .finally(endWait);
    });
    if (studio.state.notice === newestIsComing) studio.pages.hideNotice();
    return hasOther;
  }

  return {
    /**
     * Has this device get what the cloud has of something that is about to be opened. Where it has no copy yet, that takes as long as it takes;
     * otherwise only a newer version is worth the wait, and whatever comes later is taken over by what is open by then. Tells whether the cloud has
     * something else than the device had.
     */
    getNewest,
    /** A project as it is now, here or in the cloud. */
    async readNewestProject(id: string, context: AccountContext): Promise<LocalProjectRecord> {
      const stored = await device.readLocalProject(id, context.scope);
      await getNewest(id, context, stored);
      const newest = await device.readLocalProject(id, context.scope);
      if (!newest) throw new Error('Проект удалён');
      return newest;
    },
    mayAsk,
    renewOpen,
    /** Renews what is open every 25 seconds, and when somebody comes back to it. The result ends that. */
    keepRenewed(): () => void {
      let touchedAt = clock.now();
      const touch = () => {
        const isBack = clock.now() - touchedAt > restMs;
        touchedAt = clock.now();
        if (isBack) renewOpen();
      };
      const endTimer = watchState(
        studio,
        (state) => [openItem(state)?.id],
        (state) => (openItem(state) ? repeat(clock, renewalIntervalMs, renewOpen) : undefined),
      );
      const endListening = listen(
        surroundings.events,
        { pointermove: touch, pointerdown: touch, keydown: touch },
        true,
      );
      return () => {
        endListening();
        endTimer();
      };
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

/** What lies open and belongs to its user alone. */
function openItem({ openWork, page, activeDesignId, account }: StudioState): Item | undefined {
  if (openWork) {
    const { project, context, session } = openWork;
    return session ? undefined : { id: project.id, context, isDesign: false };
  }
  return page === 'design' && activeDesignId ? { id: activeDesignId, context: account, isDesign: true } : undefined;
}
