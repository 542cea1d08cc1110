import { z } from 'zod';
import { isGone } from '#platform';
import { accountScope } from '../../device/LocalProjectRecord';
import type { Studio } from '../Studio';
import type { StudioServices } from '../StudioServices';
import { accountOrigin } from './accountOrigin';

/**
 * Deletes the signed-in account on the server, or fails. When the answer gets lost, the server is asked whether the account
 * is still there; a missing session alone would prove nothing. While that can't be asked either, the device remembers it.
 */
export async function deleteOnServer({ services }: Studio, userId: string): Promise<void> {
  noteDeletion(services.storage, { origin: accountOrigin(services), userId });
  try {
    await services.server.deleteAccount();
  } catch (failure) {
    const isThere = await isAccountThere(services, userId);
    if (isThere) noteDeletion(services.storage, null);
    if (isThere !== false) throw failure;
  }
}

/** Cleans the device after a deletion of which it never heard the end, unless the account is there after all. */
export async function finishDeletion(studio: Studio): Promise<void> {
  const { services } = studio;
  const deletion = readDeletion(services.storage);
  if (!deletion || deletion.origin !== accountOrigin(services)) return;
  const isThere = await isAccountThere(services, deletion.userId);
  if (isThere) noteDeletion(services.storage, null);
  if (isThere === false) await cleanDevice(studio, deletion);
}

/** Removes all that this device keeps for an account. */
export async function cleanDevice({ rooms, services }: Studio, { origin, userId }: Deletion): Promise<void> {
  const scope = accountScope(origin, userId);
  const collaboration = await rooms.load('collaboration');
  await collaboration.clearCollaborationCache(origin, userId);
  await collaboration.clearSharedMediaScope(`${origin}:${userId}`);
  const { listProjectSummaries, damagedProjects, deleteLocalProject } = services.device;
  for (const { id } of [...(await listProjectSummaries(scope)), ...damagedProjects(scope)])
    await deleteLocalProject(id, scope);
  const designs = await rooms.load('designLibrary');
  for (const { id } of await designs.listDesigns(scope)) await designs.removeDesign(id, scope);
  noteDeletion(services.storage, null);
}

/** Nothing when the server can't tell. */
export async function isAccountThere({ server }: StudioServices, userId: string): Promise<boolean | undefined> {
  try {
    await server.getCreator(userId);
    return true;
  } catch (failure) {
    return isGone(failure) ? false : undefined;
  }
}

function readDeletion(storage: StudioServices['storage']): Deletion | null {
  try {
    return deletionForm.parse(JSON.parse(storage.getItem(deletionKey) ?? 'null'));
  } catch {
    return null;
  }
}

function noteDeletion(storage: StudioServices['storage'], deletion: Deletion | null): void {
  try {
    if (deletion) storage.setItem(deletionKey, JSON.stringify(deletion));
    else storage.removeItem(deletionKey);
  } catch {
    // A lost answer is then noticed only as long as the page lives.
  }
}

const deletionKey = 'vux-account-deletion:v1';

type Deletion = z.infer<typeof deletionForm>;

const deletionForm = z.object({ origin: z.string(), userId: z.string() });
