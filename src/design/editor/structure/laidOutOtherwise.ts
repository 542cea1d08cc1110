import { type DesignNode, fieldsWith, type GraphChange, type SceneGraph } from '#design/scene';

/** What came to lie elsewhere, or is new. */
export function movedLayers({ nodes }: GraphChange): readonly DesignNode[] {
  return nodes.flatMap(({ before, after, record }) => (after && (!before || 'parentId' in after) ? record : []));
}

/** Layers that get their size in another way than before the change: by themselves, by what they hold or by the frame around them. */
export function resizedLayers(graph: SceneGraph, { nodes }: GraphChange): readonly DesignNode[] {
  return nodes
    .filter(({ before, after }) => before && after && Object.keys(after).some((field) => sizingFields.has(field)))
    .flatMap(({ record }) => [record, ...graph.getChildren(record.id)]);
}

const sizingFields: ReadonlySet<string> = new Set([...fieldsWith('layout', 'flow'), 'textAutoResize']);
