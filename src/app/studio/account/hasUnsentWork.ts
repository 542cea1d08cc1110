import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';

/** Whether this device has work of an account that the cloud lacks: it was too large, in conflict, or the way there failed. */
export async function hasUnsentWork(
  { rooms, services }: Pick<Studio, 'rooms' | 'services'>,
  { scope, origin, user }: AccountContext,
): Promise<boolean> {
  const own = [services.device.listProjectSummaries(scope), (await rooms.load('designLibrary')).listDesigns(scope)];
  if ((await Promise.all(own)).flat().some(({ dirty }) => dirty)) return true;
  if (!user) return false;
  const { listUnsentRooms } = await rooms.load('collaboration');
  return (await listUnsentRooms(origin, user.id)).length > 0;
}
