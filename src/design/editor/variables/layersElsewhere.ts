import type { GraphChange, SceneGraph } from '#design/scene';
import { hasAncestorIn } from '../structure/containers';

/** What came to lie elsewhere, where its variables may say something else: frames and pages choose their modes. */
export function layersElsewhere(graph: SceneGraph, { nodes }: GraphChange): readonly string[] {
  if (!graph.variables.size) return [];
  const moved = nodes.filter(({ before, after }) => after && (!before || 'parentId' in after));
  const ids = new Set(moved.map(({ record }) => record.id));
  return [...ids].filter((id) => !hasAncestorIn(graph, ids, id));
}
