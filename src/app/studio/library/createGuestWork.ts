import { type AnimationProject, generateId } from '#animation/document';
import { guestScope, type LocalProjectRecord } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { watchState } from '../watchState';
import { inTurn } from './inTurn';

/** What somebody made on this device before they signed in. It stays apart until they say that it is theirs. */
export const createGuestWork = (studio: Studio) => ({
  /** Moves all projects and designs of a guest into the account. One that fails doesn't keep the others. Shows failures. */
  takeGuestWork: (): Promise<void> =>
    attempt(studio, async () => {
      const { account: context } = studio.state;
      if (!context.user) return;
      const results = await Promise.allSettled([moveProjects(studio, context), moveDesigns(studio, context)]);
      if (!studio.account.isAccountCurrent(context)) return;
      await studio.account.loadLocalProjects(context);
      for (const result of results) if (result.status === 'rejected') throw result.reason;
      studio.pages.notify('Всё созданное до входа теперь в вашем аккаунте');
    }),

  /** Moves one project of a guest into the account. Gives nothing for a project that isn't there, or without an account. */
  async takeGuestProject(id: string): Promise<AnimationProject | undefined> {
    const { account: context } = studio.state;
    const record = context.user ? await studio.services.device.readLocalProject(id, guestScope) : undefined;
    if (!record || !studio.account.isAccountCurrent(context)) return;
    const project = await moveProject(studio, context, record);
    await studio.account.loadLocalProjects(context);
    return studio.account.isAccountCurrent(context) ? project : undefined;
  },

  /** Looks for designs of a guest whenever a user comes to the design page. The result ends that. */
  followGuestDesigns: (): (() => void) =>
    watchState(
      studio,
      ({ page, account }) => [page === 'design' && account.user !== null, account.scope],
      ({ page, account }) => {
        // If they can't be read, neither can the user's own, and the page says so.
        if (page === 'design' && account.user) lookForDesigns(studio).catch(() => {});
        return undefined;
      },
    ),
});

async function lookForDesigns(studio: Studio): Promise<void> {
  const { account: context } = studio.state;
  const { listDesigns } = await studio.rooms.load('designLibrary');
  const designs = await listDesigns(guestScope);
  if (studio.account.isAccountCurrent(context)) studio.store.setState({ hasGuestDesigns: designs.length > 0 });
}

async function moveProjects(studio: Studio, context: AccountContext): Promise<void> {
  const records = await studio.services.device.listLocalProjects(guestScope);
  const isCurrent = () => studio.account.isAccountCurrent(context);
  await inTurn(records, isCurrent, (record) => moveProject(studio, context, record));
}

async function moveProject(
  studio: Studio,
  context: AccountContext,
  record: LocalProjectRecord,
): Promise<AnimationProject> {
  const { device } = studio.services;
  // The account may have had this project before and deleted it.
  const project = { ...record.project, id: generateId() };
  await device.saveLocalProject(project, context.scope);
  upload(studio, context, project.id);
  await device.deleteLocalProject(record.project.id, guestScope, record);
  return project;
}

async function moveDesigns(studio: Studio, context: AccountContext): Promise<void> {
  const { listDesigns, moveDesign, maxCloudDesignBytes } = await studio.rooms.load('designLibrary');
  const isCurrent = () => studio.account.isAccountCurrent(context);
  await inTurn(await listDesigns(guestScope), isCurrent, async ({ id, byteLength }) => {
    const movedId = await moveDesign(id, guestScope, context.scope);
    // Larger ones stay on the device.
    if (movedId && byteLength <= maxCloudDesignBytes) upload(studio, context, movedId, true);
  });
  await lookForDesigns(studio);
}

/** What can't be sent now goes with the next comparison, for which the cloud needs no news of its own. */
function upload(studio: Studio, context: AccountContext, id: string, isDesign = false): void {
  studio.library.queueCloudUpload(id, context, isDesign).catch(() => {
    if (studio.account.isAccountCurrent(context)) studio.library.invalidateSync();
  });
}
