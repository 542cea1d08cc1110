import { useEffect, useState } from 'react';
import type { AnimationProject } from '../project/AnimationProject';
import type { ProjectSummary } from '../project/ProjectSummary';

/** Gets the content of a listed project; nothing when that is gone. */
export type ReadProject = (project: Pick<ProjectSummary, 'id'>) => Promise<AnimationProject | undefined>;

/** What was shown last, by id: whoever comes back to a list finds its pictures there at once. */
const shownLast = new Map<string, AnimationProject>();

/** About two windows full of cards. */
const mostShownLast = 32;

function keepShown(id: string, content: AnimationProject | undefined): void {
  shownLast.delete(id);
  if (content) shownLast.set(id, content);
  for (const oldest of shownLast.keys()) if (shownLast.size > mostShownLast) shownLast.delete(oldest);
}

/** A listed project with its content, of which only what is shown, or was shown last, stays in memory. One that has its content already is given as it is. */
export function useProjectContent(
  project: AnimationProject | ProjectSummary,
  isWanted: boolean,
  read?: ReadProject,
): AnimationProject | undefined {
  const [content, setContent] = useState<AnimationProject>();
  const summary = 'layers' in project ? undefined : project;
  useEffect(() => {
    if (!summary || !isWanted) return setContent(undefined);
    let isCurrent = true;
    read?.(summary).then(
      (found) => {
        keepShown(summary.id, found);
        if (isCurrent) setContent(found);
      },
      (failure) => console.warn('The picture of a project is missing:', failure),
    );
    return () => {
      isCurrent = false;
    };
  }, [summary, isWanted, read]);
  if (summary) return content ?? (isWanted ? shownLast.get(summary.id) : undefined);
  return isWanted && 'layers' in project ? project : undefined;
}
