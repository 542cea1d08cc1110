import type { AccountContext } from '../AccountContext';
import type { LibraryOperations, Studio } from '../Studio';
import { createCloudSync } from './createCloudSync';
import { deleteLibraryItem } from './deleteLibraryItem';
import { saveProject, saveProjectLocally } from './saveProject';
import { cloudUploadKey, createUploadQueue } from './UploadQueue';
import { uploadDesign } from './uploadDesign';
import { uploadProject } from './uploadProject';

/** The projects and designs on this device, and their way into the cloud. */
export function createLibrary(studio: Studio): LibraryOperations {
  const queue = createUploadQueue();

  function queueCloudUpload(id: string, context: AccountContext, isDesign = false): Promise<void> {
    const key = cloudUploadKey(context, isDesign, id);
    const isLive = () =>
      studio.state.isCloudReachable && studio.account.isAccountCurrent(context) && !queue.deleting.has(key);
    return queue.add(key, async () => {
      if (!context.user || !isLive()) return;
      const upload = isDesign ? uploadDesign : uploadProject;
      await upload(studio, { id, context, userId: context.user.id, isLive });
    });
  }

  return {
    ...createCloudSync(studio, queue),
    saveProject: (project) => saveProject(studio, project),
    saveProjectLocally: (project) => saveProjectLocally(studio, project),
    queueCloudUpload,
    waitForUploads: queue.allSettled,
    async persistDesign(id, context) {
      try {
        await queueCloudUpload(id, context, true);
      } catch (failure) {
        if (!studio.account.isAccountCurrent(context)) return;
        studio.library.invalidateSync();
        studio.pages.notifyFailure(failure);
      }
    },
    deleteLibraryItem: (item, context) => deleteLibraryItem(studio, queue, item, context),
  };
}
