import { guestScope } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';
import { writeCachedProfile } from './cachedProfile';
import { changeAccount } from './changeAccount';
import { switchAccount } from './switchAccount';

/** Deletes the account on the server and all that this device keeps for it. Refuses when it is no longer the account of `userId`. */
export async function deleteAccount(studio: Studio, userId: string): Promise<void> {
  await changeAccount(studio, async () => {
    await studio.projects.closeProject();
    const context = studio.state.account;
    const isCurrent = () => studio.account.isAccountCurrent(context);
    studio.library.invalidateSync();
    await studio.library.waitForUploads();
    if (context.user?.id !== userId || !isCurrent()) throw new Error('Аккаунт изменился. Повторите удаление.');
    await studio.services.server.deleteAccount();

    const guest = { ...context, user: null, scope: guestScope, epoch: context.epoch + 1 };
    const isSwitched = await switchAccount(studio, () => (isCurrent() ? guest : null));
    if (isSwitched) {
      writeCachedProfile(studio.services.storage, context.origin, null);
      studio.store.setState({ refreshGeneration: studio.state.refreshGeneration + 1 });
    }
    // If the studio noticed by itself that nobody is signed in any more, the device still has to be cleaned.
    await cleanDevice(studio, context, userId);
    if (!studio.account.isAccountCurrent(guest)) return false;
    await studio.account.loadLocalProjects(guest);
    studio.pages.closeOverlay('settingsDetail');
    studio.pages.notify('Аккаунт удалён');
    return true;
  });
}

async function cleanDevice({ rooms, services }: Studio, { origin, scope }: AccountContext, userId: string) {
  if (rooms.has('collaboration')) {
    const collaboration = await rooms.load('collaboration');
    await collaboration.clearCollaborationCache(origin, userId);
    await collaboration.clearSharedMediaScope(`${origin}:${userId}`);
  }
  for (const { project } of await services.device.listLocalProjects(scope))
    await services.device.deleteLocalProject(project.id, scope);
  if (rooms.has('designLibrary')) {
    const designs = await rooms.load('designLibrary');
    for (const { id } of await designs.listDesigns(scope)) await designs.removeDesign(id, scope);
  }
}
