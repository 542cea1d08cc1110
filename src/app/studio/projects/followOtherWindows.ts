import { type AnimationProject, duplicateProject } from '#animation/document';
import { listen } from '#platform';
import { listProject } from '../library/listProject';
import type { Studio } from '../Studio';

/**
 * Brings the open project in step with what other windows of this browser did to it, as soon as the user comes back to this one:
 * the next save here would otherwise write an older state over theirs. The result ends that.
 */
export function followOtherWindows(studio: Studio): () => void {
  const follow = () => takeStoredProject(studio).catch(studio.pages.notifyFailure);
  return listen(studio.services.surroundings.events, { focus: follow, visibilitychange: follow });
}

async function takeStoredProject(studio: Studio): Promise<void> {
  const { device, surroundings } = studio.services;
  const { openWork } = studio.state;
  const { snapshotRef } = studio.projects;
  const shown = snapshotRef.current;
  if (!openWork || openWork.session || !shown || !surroundings.isVisible()) return;
  const { scope } = openWork.context;
  const stored = await device.readLocalProject(shown.id, scope);
  const isUntouched = () => studio.state.openWork === openWork && snapshotRef.current === shown;
  const show = (project: AnimationProject) => {
    snapshotRef.current = project;
    studio.store.setState({ openWork: { ...openWork, project } });
    listProject(studio, project);
  };
  if (!isUntouched() || (stored && stored.project.updatedAt <= shown.updatedAt)) return;
  if (stored) return show(stored.project);
  // Under its old id the server would count its versions anew, and other devices would take them for those that they know.
  const copy = duplicateProject(shown, shown.title);
  await device.saveLocalProject(copy, scope);
  if (!isUntouched()) return;
  show(copy);
  studio.pages.notify('Проект удалён в другом окне. Здесь открыта его копия.');
}
