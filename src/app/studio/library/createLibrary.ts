import { errorWithStatus, isCloudFull, mayPass, statusOf } from '#platform';
import { accountScope } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import { accountOrigin } from '../account/accountOrigin';
import type { Studio } from '../Studio';
import { createCloudSync } from './createCloudSync';
import { createDeletion } from './createDeletion';
import { createGuestWork } from './createGuestWork';
import { createNewestVersions } from './createNewestVersions';
import { createProjectSaving } from './createProjectSaving';
import { createRenewal } from './createRenewal';
import { createUploadRests } from './createUploadRests';
import { createVersionQuestions } from './createVersionQuestions';
import { acceptLosses } from './damagedProjects';
import { isRefused } from './isRefused';
import { isSessionKnown } from './isSessionKnown';
import type { OwnItem } from './openItem';
import { type CloudItem, cloudUploadKey, createUploadQueue } from './UploadQueue';
import { uploadDesign } from './uploadDesign';
import { uploadProject } from './uploadProject';

export type Library = ReturnType<typeof createLibrary>;

/** The projects and designs on this device, and their way into the cloud. */
export function createLibrary(studio: Studio) {
  const { server } = studio.services;
  const queue = createUploadQueue();
  const rests = createUploadRests(studio.services);
  const questions = createVersionQuestions(studio, queue);
  const refusedStates: CloudItem['refusedStates'] = new Map();
  /** The places in the queue of what the cloud didn't take, and wouldn't take the next time. */
  const refused = new Set<string>();
  /** Whether the user knows that designs stay on the device for now. */
  let isOfflineTold = false;

  /** Uploads a project or a design after what is already queued for it; does nothing when there is nothing to send. */
  function queueCloudUpload(id: string, context: AccountContext, isDesign = false): Promise<void> {
    const key = cloudUploadKey(context, isDesign, id);
    const isLive = () =>
      studio.state.isCloudReachable && studio.account.isAccountCurrent(context) && !queue.deleting.has(key);
    return queue.add(key, async () => {
      if (!context.user || !isLive()) return;
      const upload = isDesign ? uploadDesign : uploadProject;
      refused.delete(key);
      const sentBefore = server.sentBytes();
      try {
        await server.serverAbilities();
        await upload(studio, { id, context, userId: context.user.id, isLive, refusedStates });
      } catch (failure) {
        // Whoever goes on with what is open has to know that their session has ended.
        if (isRefused(failure)) studio.account.checkAccountActivity();
        const hasOther = statusOf(failure) === 409;
        if (isCloudFull(failure) || !(mayPass(failure) || hasOther)) refused.add(key);
        throw failure;
      } finally {
        const sent = server.sentBytes() - sentBefore;
        if (sent) rests.note(key, sent);
      }
    });
  }

  /** Uploads what the cloud lacks although nobody edits it: it couldn't be reached the last time, or came back from a backup. */
  async function uploadLacking({ id, context, isDesign }: OwnItem): Promise<void> {
    const key = cloudUploadKey(context, isDesign, id);
    if (refused.has(key) || rests.isWaiting(key)) return;
    const { scope } = context;
    const kept = isDesign
      ? await (await studio.rooms.load('designLibrary')).listDesigns(scope)
      : await studio.services.device.listProjectSummaries(scope);
    // A project that has met another version sends nothing, but its editor hears why from the try.
    if (kept.some((item) => item.id === id && item.dirty && !(isDesign && item.conflict)))
      await queueCloudUpload(id, context, isDesign);
  }

  /**
   * Uploads what was just saved on this device, a large work only after a rest. Fails where it can't go: a page that began without the cloud sends nothing
   * until it has found it.
   */
  async function uploadSaved(id: string, context: AccountContext, isDesign = false): Promise<void> {
    const key = cloudUploadKey(context, isDesign, id);
    await rests.upload(
      key,
      () => queue.settled(key),
      () => queueCloudUpload(id, context, isDesign),
    );
    if (context.user && isSessionKnown(studio.state) && !studio.state.isCloudReachable)
      throw errorWithStatus('Не удалось подключиться к серверу. Черновик сохранён на устройстве.', 0);
  }

  return {
    ...createCloudSync(studio, queue),
    ...createNewestVersions(studio, questions),
    ...createRenewal(studio, questions, uploadLacking),
    ...createProjectSaving(studio),
    ...createDeletion(studio, queue),
    ...createGuestWork(studio),
    /** On a full device, what others have here and in the cloud gives way to the work of a scope. False when there is nothing left of it. */
    async makeRoom(scope: string): Promise<boolean> {
      // Whoever saves waits for this, so one question without an answer is the last.
      let isAnswering = studio.state.isCloudReachable;
      const heldInCloud = async (other: string, states: Record<string, string>) => {
        const ownerId = other.slice(other.lastIndexOf(':') + 1);
        // Works that belong to another server may be here alone.
        if (!isAnswering || other !== accountScope(accountOrigin(studio.services), ownerId)) return [];
        return server.findHeldInCloud(ownerId, states).catch(() => {
          isAnswering = false;
          return [];
        });
      };
      if (await studio.services.device.letOthersGiveWay(scope, heldInCloud)) return true;
      return (await studio.rooms.load('designLibrary')).letOthersGiveWay(scope, heldInCloud);
    },
    mayAsk: questions.mayAsk,
    acceptLosses: () => acceptLosses(studio),
    queueCloudUpload,
    uploadSaved,
    followRests: rests.followUser,
    /** Waits until no upload is on its way, however they end. */
    waitForUploads: queue.allSettled,
    /** Uploads a design, which the device has already. Shows failures, but a lost connection only once and not after each edit. */
    async persistDesign(id: string, context: AccountContext): Promise<void> {
      try {
        await uploadSaved(id, context, true);
        isOfflineTold = false;
      } catch (failure) {
        if (!studio.account.isAccountCurrent(context)) return;
        studio.library.invalidateSync();
        const isOffline = hadNoAnswer(failure);
        if (!isOffline) studio.pages.notifyFailure(failure);
        else if (!isOfflineTold) studio.pages.notify('Сохранено на устройстве. Проверьте облачное подключение.');
        isOfflineTold = isOffline;
      }
    },
  };
}

/** As browsers say it, and the host shell. */
function hadNoAnswer(failure: unknown): boolean {
  return failure instanceof TypeError || statusOf(failure) === 0;
}
