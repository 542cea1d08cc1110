import { useEffect, useState } from 'react';
import type { AnimationProject } from '../project/AnimationProject';
import type { ProjectSummary } from '../project/ProjectSummary';

/** Gets the content of a listed project; nothing when that is gone. */
export type ReadProject = (project: Pick<ProjectSummary, 'id'>) => Promise<AnimationProject | undefined>;

/** A listed project with its content, which stays in memory only for as long as `isWanted` holds. One that has its content already is given as it is. */
export function useProjectContent(
  project: AnimationProject | ProjectSummary,
  isWanted: boolean,
  read?: ReadProject,
): AnimationProject | undefined {
  const [content, setContent] = useState<AnimationProject>();
  const isListed = !('layers' in project);
  const { id, updatedAt } = project;
  // biome-ignore lint/correctness/useExhaustiveDependencies: an edit shows in its time
  useEffect(() => {
    if (!isListed || !isWanted) return setContent(undefined);
    let isCurrent = true;
    read?.({ id }).then(
      (found) => isCurrent && setContent(found),
      (failure) => console.warn('The picture of a project is missing:', failure),
    );
    return () => {
      isCurrent = false;
    };
  }, [id, updatedAt, isListed, isWanted, read]);
  if ('layers' in project) return isWanted ? project : undefined;
  return content;
}
