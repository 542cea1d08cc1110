import { type LocalProjectSummary, summaryOf } from '../../device/projectSummaries';
import type { Studio } from '../Studio';
import { type Deletion, deleteInCloud, itemChanged } from './Deletion';
import { without } from './listProject';

/** Deletes the project that the user saw. One in conflict is deleted on the device only. */
export async function deleteProject(studio: Studio, deletion: Deletion, shown: LocalProjectSummary): Promise<void> {
  const { id, context, check } = deletion;
  const { device, server } = studio.services;
  const record = await device.readLocalProject(id, context.scope);
  check();
  if (!record || summaryOf(record).state !== shown.state) {
    // Another window was here. Until its state is listed, every further try would fail, too.
    await studio.account.loadLocalProjects(context);
    throw itemChanged();
  }
  if (!record.conflict && !studio.state.conflictIds.has(id)) {
    const { baseVersion: version = 0, baseChecksum: checksum, dirty } = record;
    // A newer version that doesn't fit on this device never comes to be seen here. Whoever deletes the project to make room means that, too.
    const newest = (!dirty && studio.library.findWithoutRoom(id, context)) || { version, checksum };
    await deleteInCloud(studio, deletion, newest.version, (userId) =>
      server.deleteCloudProject(id, newest.version, userId, newest.checksum),
    );
  }
  await device.deleteLocalProject(id, context.scope, record);
  check();
  studio.store.setState(({ projects }) => ({ projects: without(projects, id) }));
  studio.pages.closeAbout('deleteTarget', id);
  studio.pages.notify('Проект удалён');
}
