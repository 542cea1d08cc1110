import { isUnknownRequest } from '#platform';
import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';
import { askForDesign, askForProject, type Question } from './askForNewest';
import { isSessionKnown } from './isSessionKnown';
import { type OwnItem, openItem } from './openItem';
import { cloudUploadKey, type UploadQueue } from './UploadQueue';

/** How somebody waits for an answer before the project or design shows. */
export interface Wait {
  /** This device has nothing to show, whatever its list says. */
  isMissing: boolean;
  isOn(): boolean;
  /** Hears that the cloud has a newer version, which is on its way, or none any more. */
  expectNewer(): void;
  /** Hears that the answer takes too long for that. */
  end(): void;
}

/** Whoever opens something waits no longer to hear whether the cloud has a newer version of it. */
export const longestQuestionMs = 2000;

/** A server that can only send all projects whole is asked for them no more often. */
const longListIntervalMs = 90_000;

/** Asks the cloud for single projects and designs, and takes over what is newer there. */
export function createVersionQuestions(studio: Studio, queue: UploadQueue) {
  const { clock, server, surroundings } = studio.services;
  /** The account whose server can't tell versions alone, and when it was asked last. */
  let longList: { epoch: number; askedAt: number } | undefined;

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

  return {
    /** Whether the cloud can be asked, as far as this device knows. */
    mayAsk({ user }: AccountContext): boolean {
      const isReachable = studio.state.isCloudReachable || !isSessionKnown(studio.state);
      return user !== null && isReachable && surroundings.isVisible() && !surroundings.isOffline();
    },

    async ask({ id, context, isDesign }: OwnItem, wait: Partial<Wait> = {}): Promise<void> {
      const { isMissing = false, isOn = () => false, expectNewer = () => {}, end = () => {} } = wait;
      await untilSessionIsKnown();
      if (!context.user || !studio.state.isCloudReachable) return;
      const key = cloudUploadKey(context, isDesign, id);
      const question: Question = {
        id,
        context,
        userId: context.user.id,
        isMissing,
        isCurrent: () => studio.account.isAccountCurrent(context) && !queue.deleting.has(key),
        isOpen: () => !isOn() && openItem(studio.state)?.id === id,
        untilSent: () => queue.settled(key),
        expectNewer,
      };
      if (isDesign) return askForDesign(studio, question);
      await askForProject(studio, question, (known, unsent) => listVersions(question, end, known, unsent));
    },
  };
}
