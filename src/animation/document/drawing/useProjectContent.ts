import { useEffect, useState } from 'react';
import type { AnimationProject } from '../project/AnimationProject';
import type { ProjectSummary } from '../project/ProjectSummary';
import { recentContent, rememberContent } from './recentContents';

/** Gets the content of a listed project; nothing when that is gone. */
export type ReadProject = (project: Pick<ProjectSummary, 'id'>) => Promise<AnimationProject | undefined>;

/**
 * A listed project with its content, which stays in memory while `isWanted` holds and for some time after. What was shown a moment ago is there in the first frame.
 * One that has its content already is given as it is.
 */
export function useProjectContent(
  project: AnimationProject | ProjectSummary,
  isWanted: boolean,
  read?: ReadProject,
): AnimationProject | undefined {
  const [content, setContent] = useState<AnimationProject>();
  const isListed = !('layers' in project);
  const { id, updatedAt } = project;
  useEffect(() => {
    if (!isListed || !isWanted) return setContent(undefined);
    const known = recentContent({ id, updatedAt });
    if (known) return setContent(known);
    let isCurrent = true;
    read?.({ id })
      .then((found) => {
        if (isCurrent) setContent(found);
        if (found) rememberContent(found);
      })
      .catch((failure) => console.warn('The picture of a project is missing:', failure));
    return () => {
      isCurrent = false;
    };
  }, [id, updatedAt, isListed, isWanted, read]);
  if (!isWanted) return;
  return isListed ? (recentContent(project) ?? content) : project;
}
