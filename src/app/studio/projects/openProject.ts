import { type AnimationProject, duplicateProject } from '#animation/document';
import type { AccountContext } from '../AccountContext';
import { without } from '../library/listProject';
import type { OpenOptions, Studio } from '../Studio';

/** Opens a project in the editor. All that can fail happens before the one that is open now gives way. */
export async function openProject(studio: Studio, project: AnimationProject, options: OpenOptions = {}): Promise<void> {
  const { context = studio.state.account } = options;
  const check = accountCheck(studio, context);
  check();
  await studio.projects.flushOpenWork();
  check();
  // What the editor holds is newer than any other copy.
  const openWorkWith = (id: string) => (studio.state.openWork?.project.id === id ? studio.state.openWork : null);
  if (!options.asCopy && openWorkWith(project.id)) return;
  studio.library.invalidateSync();
  const opened = await prepareProject(studio, project, context, options);
  check();
  await studio.projects.replaceOpenWork(() => {
    check();
    const alreadyOpen = openWorkWith(opened.id);
    if (alreadyOpen) return alreadyOpen;
    const projects = [opened, ...without(studio.state.projects, opened.id)];
    studio.store.setState({ projects, openProjectMenu: null });
    return { project: opened, context, session: null };
  });
}

/** The project as the device now holds it. */
async function prepareProject(
  { services }: Studio,
  project: AnimationProject,
  { scope }: AccountContext,
  { asCopy, fromStore }: OpenOptions,
): Promise<AnimationProject> {
  if (fromStore && !asCopy) {
    const record = await services.device.readLocalProject(project.id, scope);
    if (!record) throw new Error('Проект удалён');
    return record.project;
  }
  const opened = asCopy ? duplicateProject(project, project.title) : project;
  await services.device.saveLocalProject(opened, scope);
  return opened;
}

/** A check for after each wait: it fails once the account is another one. */
export function accountCheck({ account }: Studio, context: AccountContext): () => void {
  return () => {
    if (!account.isAccountCurrent(context)) throw new Error('Аккаунт изменился. Откройте проект ещё раз.');
  };
}
