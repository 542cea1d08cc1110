import type { AnimationProject } from '#animation/document';
import type { Studio } from '../Studio';
import type { OpenWork } from '../StudioState';
import { itemChanged } from './Deletion';
import { listProject } from './listProject';

export function createProjectSaving(studio: Studio) {
  /** Saves a project on the device. */
  async function saveProjectLocally(project: AnimationProject): Promise<void> {
    const { context, session, isOpen } = ownerOf(studio, project);
    if (session) return session.flush();
    if (isOpen) {
      if (!(await studio.projects.saveOpenProject(project))) return;
    } else if (!(await studio.services.device.saveEditedProject(project, context.scope))) throw itemChanged();
    if (!studio.account.isAccountCurrent(context)) return;
    listProject(studio, project);
    studio.store.setState({
      saveStatus: context.user ? 'На устройстве · ожидает синхронизации' : 'Сохранено на устройстве',
    });
  }

  /** Saves a project on the device, and then in the cloud; a failure of the second step carries `localSaved`. */
  async function saveProject(project: AnimationProject): Promise<void> {
    const { context, session } = ownerOf(studio, project);
    await saveProjectLocally(project);
    if (session) return;
    try {
      await studio.library.uploadSaved(project.id, context);
    } catch (failure) {
      if (studio.account.isAccountCurrent(context)) {
        studio.library.invalidateSync();
        // What was just broken off would otherwise wait for its next turn.
        studio.library.sync().catch(() => {});
      }
      throw Object.assign(failure instanceof Error ? failure : new Error(String(failure)), { localSaved: true });
    }
  }

  return { saveProjectLocally, saveProject };
}

/** Who saves a project: the session of a shared one, else its own account. To be asked before the first wait, after which something else may be open. */
function ownerOf(
  { state }: Studio,
  { id }: AnimationProject,
): Pick<OpenWork, 'context' | 'session'> & { isOpen: boolean } {
  const { openWork, account } = state;
  return openWork?.project.id === id
    ? { ...openWork, isOpen: true }
    : { context: account, session: null, isOpen: false };
}
