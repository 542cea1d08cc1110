import { projectLimits } from '../checks/projectLimits';
import type { AnimationProject } from '../project/AnimationProject';
import { keptCompositions } from './keptCompositions';

/**
 * The project with room for one more composition, where that is possible: only when it is full, the groups go that nothing shows any more.
 * What somebody made to keep stays, and so does `editedId`.
 */
export function withRoomForComposition(project: AnimationProject, editedId: string | null): AnimationProject {
  const { compositions = [] } = project;
  if (compositions.length < projectLimits.compositions) return project;
  const kept = keptCompositions(project, ({ id }) => id === editedId);
  return kept.size < compositions.length
    ? { ...project, compositions: compositions.filter((composition) => kept.has(composition)) }
    : project;
}
