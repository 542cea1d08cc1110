import { projectLimits } from '../checks/projectLimits';
import type { AnimationProject, Composition } from '../project/AnimationProject';
import { isGroup } from './groupId';

/**
 * The project with room for one more composition, where that is possible: only when it is full, the groups go that nothing shows any more.
 * What somebody made to keep stays, and so does `editedId`.
 */
export function withRoomForComposition(project: AnimationProject, editedId: string | null): AnimationProject {
  const { compositions = [] } = project;
  if (compositions.length < projectLimits.compositions) return project;
  const byId = new Map(compositions.map((composition) => [composition.id, composition]));
  const kept = new Set<Composition>();
  const keep = (composition: Composition | undefined) => {
    if (!composition || kept.has(composition)) return;
    kept.add(composition);
    for (const { compositionId } of composition.layers) keep(byId.get(compositionId ?? ''));
  };
  for (const { compositionId } of project.layers) keep(byId.get(compositionId ?? ''));
  for (const composition of compositions) if (!isGroup(composition) || composition.id === editedId) keep(composition);
  return kept.size < compositions.length
    ? { ...project, compositions: compositions.filter((composition) => kept.has(composition)) }
    : project;
}
