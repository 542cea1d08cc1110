import type { AnimationProject } from '#animation/document';
import type { Studio } from '../Studio';
import type { OpenWork } from '../StudioState';
import { listProject } from './listProject';

/** Where a project is saved: a shared one by its session, any other on the device in its own account. */
export type ProjectOwner = Pick<OpenWork, 'context' | 'session'>;

/** The owner at this moment. Ask before the first wait, for what is open may change after it. */
export function ownerOf({ state }: Studio, project: AnimationProject): ProjectOwner {
  const { openWork, account } = state;
  return openWork?.project.id === project.id ? openWork : { context: account, session: null };
}

/** Saves a project on the device, and then in the cloud; a failure of the second step carries `localSaved`. */
export async function saveProject(studio: Studio, project: AnimationProject, owner: ProjectOwner): Promise<void> {
  await saveProjectLocally(studio, project, owner);
  if (owner.session) return;
  try {
    await studio.library.queueCloudUpload(project.id, owner.context);
  } catch (failure) {
    if (studio.account.isAccountCurrent(owner.context)) studio.library.invalidateSync();
    throw Object.assign(failure instanceof Error ? failure : new Error(String(failure)), { localSaved: true });
  }
}

export async function saveProjectLocally(
  studio: Studio,
  project: AnimationProject,
  { context, session }: ProjectOwner,
): Promise<void> {
  if (session) return session.flush();
  await studio.services.device.saveLocalProject(project, context.scope);
  if (!studio.account.isAccountCurrent(context)) return;
  listProject(studio, project);
  studio.store.setState({
    saveStatus: context.user ? 'На устройстве · ожидает синхронизации' : 'Сохранено на устройстве',
  });
}
