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
    const { baseVersion = 0, baseChecksum } = record;
    await deleteInCloud(studio, deletion, baseVersion, (userId) =>
      server.deleteCloudProject(id, baseVersion, userId, baseChecksum),
    );
  }
  await device.deleteLocalProject(id, context.scope, record);
  check();
  studio.store.setState(({ projects }) => ({ projects: without(projects, id) }));
  studio.pages.closeOverlay('deleteTarget');
  studio.pages.notify('Проект удалён');
}
