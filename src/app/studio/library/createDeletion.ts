import type { DesignEntry } from '#design/host';
import type { LocalProjectSummary } from '../../device/projectSummaries';
import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';
import { deleteDesign } from './deleteDesign';
import { deleteProject } from './deleteProject';
import { cloudUploadKey, type UploadQueue } from './UploadQueue';

/** What the user deletes, as the screen showed it. */
type LibraryItem = { project: LocalProjectSummary } | { design: DesignEntry };

export const createDeletion = (studio: Studio, queue: UploadQueue) => ({
  /**
   * Deletes a project or a design on the device and in the cloud, unless it changed since the user saw it.
   * While it is being deleted it isn't uploaded, and nothing is compared with the cloud.
   */
  async deleteLibraryItem(item: LibraryItem, context: AccountContext): Promise<void> {
    const { account, library } = studio;
    const { id } = 'design' in item ? item.design : item.project;
    const key = cloudUploadKey(context, 'design' in item, id);
    if (queue.deleting.has(key)) return;
    const check = () => {
      if (!account.isAccountCurrent(context)) throw new Error('Аккаунт изменился. Повторите удаление.');
    };
    check();
    queue.deleting.add(key);
    library.invalidateSync();
    try {
      await queue.settled(key);
      check();
      const deletion = { id, context, check };
      await ('design' in item
        ? deleteDesign(studio, deletion, item.design)
        : deleteProject(studio, deletion, item.project));
    } finally {
      queue.deleting.delete(key);
      // What went on this device alone comes back from the cloud.
      if (account.isAccountCurrent(context)) {
        library.noteFreedRoom(context);
        library.forceSync(context).catch(() => {});
      }
    }
  },
});
