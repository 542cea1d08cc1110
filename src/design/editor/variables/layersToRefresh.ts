import { type DesignNode, fieldsWith, type GraphChange, type SceneGraph } from '#design/scene';
import { hasAncestorIn } from '../structure/containers';

/**
 * Where a step lets variables say something else: in what came to lie elsewhere, for frames and pages choose their modes, and where layout
 * no longer gives the size that a variable has for the layer.
 */
export function layersToRefresh(graph: SceneGraph, { nodes }: GraphChange): readonly string[] {
  if (!graph.variables.size) return [];
  const moved = nodes.filter(({ before, after }) => after && (!before || 'parentId' in after));
  const resized = nodes
    .filter(({ before, after }) => before && after && Object.keys(after).some((field) => sizingFields.has(field)))
    .flatMap(({ record }) => [record, ...graph.getChildren(record.id)])
    .filter(followsInSize);
  const ids = new Set([...moved.map(({ record }) => record.id), ...resized.map(({ id }) => id)]);
  return [...ids].filter((id) => !hasAncestorIn(graph, ids, id));
}

function followsInSize({ boundVariables }: DesignNode): boolean {
  return boundVariables.width !== undefined || boundVariables.height !== undefined;
}

const sizingFields: ReadonlySet<string> = new Set([...fieldsWith('layout', 'flow'), 'textAutoResize']);
