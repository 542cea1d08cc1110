import { type AnimationProject, heldInRanges } from '#animation/document';
import { fileBaseName } from '#platform';
import type { Studio } from '../Studio';

/** Saves a project as a file that any studio can open. */
export async function saveProjectFile({ services }: Studio, project: AnimationProject): Promise<void> {
  const file = new Blob([JSON.stringify(heldInRanges(project))], { type: 'application/json' });
  await services.host.saveBlob(file, `${fileBaseName(project.title)}.vux.json`);
}
