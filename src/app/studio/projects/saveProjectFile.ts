import type { AnimationProject } from '#animation/document';
import { fileBaseName } from '#platform';
import type { Studio } from '../Studio';

/** Saves a project as a file that any studio can open. */
export async function saveProjectFile({ services }: Studio, project: AnimationProject): Promise<void> {
  const file = new Blob([JSON.stringify(project)], { type: 'application/json' });
  await services.host.saveBlob(file, `${fileBaseName(project.title)}.vux.json`);
}

/** Saves every project of the account as a file, one after another. */
export async function exportBackup(studio: Studio): Promise<void> {
  const records = await studio.services.device.listLocalProjects(studio.state.account.scope);
  if (!records.length) return studio.pages.notify('Нет проектов для резервного копирования');
  for (const { project } of records) await saveProjectFile(studio, project);
  studio.pages.notify('Экспорт проектов завершён');
}
