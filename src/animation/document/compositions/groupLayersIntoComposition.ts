import { validateProjectGraph } from '../checks/validateProjectGraph';
import type { AnimationProject } from '../project/AnimationProject';
import { offsetLayers } from '../project/offsetLayers';
import { timeOfEdit } from '../project/timeOfEdit';
import { compositionAsProject, storeCompositionView } from './compositionAsProject';
import { createCompositionInstanceLayer } from './compositionInstance';
import { createComposition } from './createComposition';
import { frameWithRoom } from './frameWithRoom';
import { groupId } from './groupId';

export interface LayerGroup {
  project: AnimationProject;
  /** The new instance that stands for the group. */
  layerId: string;
  compositionId: string;
  /** Other layers lay between the chosen ones; they are now below the group. */
  interleaved: boolean;
}

/**
 * Moves layers into a new composition, whose instance takes the place of the topmost of them. Nothing moves or changes its timing. What lies outside of
 * the host's frame has room in the group's, where places may therefore count from another corner.
 */
export function groupLayersIntoComposition(
  project: AnimationProject,
  layerIds: string[],
  hostCompositionId: string | null = null,
  name = 'Группа',
): LayerGroup {
  if (hostCompositionId && !project.compositions?.some(({ id }) => id === hostCompositionId))
    throw new Error('Композиция не найдена.');
  const host = compositionAsProject(project, hostCompositionId);
  const chosen = new Set(layerIds);
  const grouped = host.layers.filter((layer) => chosen.has(layer.id));
  if (!grouped.length || grouped.length !== layerIds.length)
    throw new Error('Выберите существующие слои для группировки.');

  const created = createComposition(host, name);
  const { minX, minY, maxX, maxY } = frameWithRoom(host, grouped);
  const composition = {
    ...created,
    id: groupId(created.name),
    width: maxX - minX,
    height: maxY - minY,
    layers: minX || minY ? offsetLayers(grouped, [-minX, -minY]) : grouped,
  };
  const middle = { x: (minX + maxX) / 2, y: (minY + maxY) / 2 };
  const instance = { ...createCompositionInstanceLayer(host, composition), ...middle };
  const top = host.layers.lastIndexOf(grouped[grouped.length - 1]);
  const view: AnimationProject = {
    ...host,
    layers: host.layers.flatMap((layer, index) => {
      if (index === top) return [instance];
      return chosen.has(layer.id) ? [] : [layer];
    }),
    compositions: [...(host.compositions ?? []), composition],
    updatedAt: timeOfEdit(project),
  };
  const result = storeCompositionView(project, view, hostCompositionId);
  validateProjectGraph(result);
  return {
    project: result,
    layerId: instance.id,
    compositionId: composition.id,
    interleaved: top - host.layers.indexOf(grouped[0]) + 1 !== grouped.length,
  };
}
