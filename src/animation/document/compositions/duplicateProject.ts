import { cutName, generateId } from '#basics';
import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { layerWithNewIds } from '../project/layerWithNewIds';
import { groupId, isGroup } from './groupId';

/** A copy that is a project of its own: it shares no identifier, its instances show the copied compositions, and it was made just now. */
export function duplicateProject(project: AnimationProject, title = copyTitle(project.title)): AnimationProject {
  const newIds = new Map(project.compositions?.map((composition) => [composition.id, newIdOf(composition)]));
  const copyLayers = (layers: readonly Layer[]) => layers.map((layer) => copyLayer(layer, newIds));
  const now = new Date().toISOString();
  const compositions = project.compositions?.map((composition) => ({
    ...composition,
    id: newIds.get(composition.id) ?? newIdOf(composition),
    layers: copyLayers(composition.layers),
  }));
  return {
    ...project,
    id: generateId(),
    title,
    layers: copyLayers(project.layers),
    ...(compositions && { compositions }),
    createdAt: now,
    updatedAt: now,
  };
}

const newIdOf = (composition: Composition) => (isGroup(composition) ? groupId(composition.name) : generateId());

/** The title with a mark behind it, and still not too long for a project. */
export function copyTitle(title: string, mark = '· копия'): string {
  return `${cutName(title, 139 - mark.length)} ${mark}`;
}

function copyLayer(layer: Layer, newCompositionIds: ReadonlyMap<string, string>): Layer {
  const copy = layerWithNewIds(layer);
  const compositionId = layer.compositionId && newCompositionIds.get(layer.compositionId);
  return compositionId ? { ...copy, compositionId } : copy;
}
