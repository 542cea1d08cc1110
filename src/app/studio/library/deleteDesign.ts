import type { DesignEntry, DesignSummary } from '#design/host';
import type { Studio } from '../Studio';
import { type Deletion, deleteInCloud, itemChanged } from './Deletion';
import { without } from './listProject';

/** Deletes the design that the user saw. One in conflict is deleted on the device only. */
export async function deleteDesign(studio: Studio, deletion: Deletion, shown: DesignEntry): Promise<void> {
  const { id, context, check } = deletion;
  const designs = await studio.rooms.load('designLibrary');
  const stored = (await designs.listDesigns(context.scope)).find((design) => design.id === id);
  check();
  if (stored && hasChanged(stored, shown)) throw itemChanged();
  const hasConflict = stored?.conflict || shown.conflict;
  if (!hasConflict) {
    const version = Math.max(stored?.baseVersion ?? 0, shown.remoteVersion ?? 0);
    // Without edits it is the very state that the server must have.
    const seenAt = stored?.dirty || shown.dirty ? undefined : shown.updatedAt;
    await deleteInCloud(studio, deletion, version, (userId) =>
      designs.deleteRemoteDesign(id, undefined, userId, version, seenAt),
    );
  }
  await designs.removeDesign(id, context.scope, stored ?? null);
  check();
  const { cloudDesigns } = studio.state;
  if (hasConflict || cloudDesigns?.scope !== context.scope || cloudDesigns.epoch !== context.epoch) return;
  studio.store.setState({ cloudDesigns: { ...cloudDesigns, items: without(cloudDesigns.items, id) } });
}

/** Whether the stored design holds something that the user didn't see. */
function hasChanged(stored: DesignSummary, shown: DesignEntry): boolean {
  if (stored.dirty && stored.updatedAt !== shown.updatedAt) return true;
  const knownVersion = Math.max(shown.baseVersion ?? 0, shown.remoteVersion ?? 0);
  const isSameEdit =
    shown.dirty &&
    stored.updatedAt === shown.updatedAt &&
    stored.title === shown.title &&
    stored.byteLength === shown.byteLength;
  return (stored.baseVersion ?? 0) > knownVersion && !isSameEdit;
}
