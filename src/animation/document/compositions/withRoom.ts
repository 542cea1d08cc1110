import { isTooComplex } from '../checks/isTooComplex';
import { projectLimits } from '../checks/projectLimits';
import { projectSize } from '../checks/projectSize';
import type { AnimationProject } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { keptCompositions } from './keptCompositions';

/**
 * The project as it may be, and with room for one more composition, where that is possible: only when it is full, the groups go that nothing shows any
 * more. What somebody made to keep stays, and so does `editedId`.
 */
export function withRoom(project: AnimationProject, editedId: string | null): AnimationProject {
  const less = withoutLeftGroups(project, editedId);
  return less !== project && isFull(project) ? less : project;
}

/** The project as it counts for whoever asks how much room is left. */
export function withoutLeftGroups(project: AnimationProject, editedId: string | null): AnimationProject {
  const { compositions = [] } = project;
  const kept = keptCompositions(project, ({ id }) => id === editedId);
  return kept.size < compositions.length
    ? { ...project, compositions: compositions.filter((composition) => kept.has(composition)) }
    : project;
}

function isFull(project: AnimationProject): boolean {
  return (
    (project.compositions?.length ?? 0) >= projectLimits.compositions ||
    listAllLayers(project).length > projectLimits.layers ||
    isTooComplex(project) ||
    projectSize(project) > projectLimits.bytes
  );
}
