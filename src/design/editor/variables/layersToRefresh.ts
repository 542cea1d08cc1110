import type { DesignNode, GraphChange, SceneGraph } from '#design/scene';
import { hasAncestorIn } from '../structure/containers';
import { movedLayers, resizedLayers } from '../structure/laidOutOtherwise';

/**
 * Where a step lets variables say something else: in what came to lie elsewhere, for frames and pages choose their modes, and where layout
 * no longer gives the size that a variable has for the layer.
 */
export function layersToRefresh(graph: SceneGraph, change: GraphChange): readonly string[] {
  if (!graph.variables.size) return [];
  const layers = [...movedLayers(change), ...resizedLayers(graph, change).filter(followsInSize)];
  const ids = new Set(layers.map(({ id }) => id));
  return [...ids].filter((id) => !hasAncestorIn(graph, ids, id));
}

function followsInSize({ boundVariables }: DesignNode): boolean {
  return boundVariables.width !== undefined || boundVariables.height !== undefined;
}
