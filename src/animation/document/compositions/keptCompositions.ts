import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { isGroup } from './groupId';

/** All compositions but the groups that nothing shows any more: those stay in the library only as long as there is room. */
export function keptCompositions(
  { compositions = [], layers }: AnimationProject,
  isEdited: (composition: Composition) => boolean,
): ReadonlySet<Composition> {
  const byId = new Map(compositions.map((composition) => [composition.id, composition]));
  const kept = new Set<Composition>();
  const keep = (composition: Composition | undefined) => {
    if (!composition || kept.has(composition)) return;
    kept.add(composition);
    keepShown(composition.layers);
  };
  const keepShown = (layers: readonly Layer[]) => {
    for (const { compositionId } of layers) keep(byId.get(compositionId ?? ''));
  };
  keepShown(layers);
  for (const composition of compositions) if (!isGroup(composition) || isEdited(composition)) keep(composition);
  return kept;
}
