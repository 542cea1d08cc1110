import { generateId } from '#animation/document';
import { guestScope } from '../../device/LocalProjectRecord';
import { attempt } from '../failures';
import type { Studio } from '../Studio';

/** Moves what a guest made on this device into the account. One that fails doesn't keep the others. Shows failures. */
export function takeGuestProjects(studio: Studio): Promise<void> {
  const { account: context } = studio.state;
  const { device } = studio.services;
  return attempt(studio, async () => {
    const taken: string[] = [];
    for (const record of context.user ? await device.listLocalProjects(guestScope) : []) {
      if (!studio.account.isAccountCurrent(context)) return;
      await attempt(studio, async () => {
        // The account may have had this project before and deleted it.
        const id = generateId();
        await device.saveLocalProject({ ...record.project, id }, context.scope);
        taken.push(id);
        await device.deleteLocalProject(record.project.id, guestScope, record);
      });
    }
    if (!taken.length || !studio.account.isAccountCurrent(context)) return;
    await studio.account.loadLocalProjects(context);
    studio.pages.notify('Проекты перенесены в ваш аккаунт');
    // What can't be sent now stays marked for the next comparison with the cloud.
    for (const id of taken) studio.library.queueCloudUpload(id, context).catch(() => {});
  });
}
