import type { AnimationProject } from '#animation/document';
import { fileBaseName } from '#platform';
import { projectFile } from '../backup/WorkFile';
import type { Studio } from '../Studio';

/** Saves a project as a file that any studio can open. */
export async function saveProjectFile({ services }: Studio, project: AnimationProject): Promise<void> {
  const { title, ending, content } = projectFile(project);
  await services.host.saveBlob(content, `${fileBaseName(title)}${ending}`);
}
