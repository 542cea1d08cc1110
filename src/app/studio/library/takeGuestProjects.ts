import { type AnimationProject, generateId } from '#animation/document';
import { guestScope, type LocalProjectRecord } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';

/** Moves what a guest made on this device into the account. One that fails doesn't keep the others. Shows failures. */
export function takeGuestProjects(studio: Studio): Promise<void> {
  const { account: context } = studio.state;
  return attempt(studio, async () => {
    let hasTaken = false;
    for (const record of context.user ? await studio.services.device.listLocalProjects(guestScope) : []) {
      if (!studio.account.isAccountCurrent(context)) return;
      await attempt(studio, async () => {
        await moveToAccount(studio, context, record);
        hasTaken = true;
      });
    }
    if (!hasTaken || !studio.account.isAccountCurrent(context)) return;
    await studio.account.loadLocalProjects(context);
    studio.pages.notify('Проекты перенесены в ваш аккаунт');
  });
}

/** Moves one project of a guest into the account. Gives nothing for a project that isn't there, or without an account. */
export async function takeGuestProject(studio: Studio, id: string): Promise<AnimationProject | undefined> {
  const { account: context } = studio.state;
  const record = context.user ? await studio.services.device.readLocalProject(id, guestScope) : undefined;
  if (!record || !studio.account.isAccountCurrent(context)) return;
  const project = await moveToAccount(studio, context, record);
  await studio.account.loadLocalProjects(context);
  return studio.account.isAccountCurrent(context) ? project : undefined;
}

async function moveToAccount(
  studio: Studio,
  context: AccountContext,
  record: LocalProjectRecord,
): Promise<AnimationProject> {
  const { device } = studio.services;
  // The account may have had this project before and deleted it.
  const project = { ...record.project, id: generateId() };
  await device.saveLocalProject(project, context.scope);
  // What can't be sent now stays marked for the next comparison with the cloud.
  studio.library.queueCloudUpload(project.id, context).catch(() => {});
  await device.deleteLocalProject(record.project.id, guestScope, record);
  return project;
}
