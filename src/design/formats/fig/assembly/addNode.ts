import type { DesignNode, SceneGraph } from '#design/scene';

/** Takes a converted node into the design. Its parent doesn't list it yet: all children are listed at once, in their order. */
export function addNode(graph: SceneGraph, node: DesignNode, parentId: string): DesignNode {
  return graph.registerNode(Object.assign(node, { id: graph.generateEntityId() }), parentId);
}

/** Makes an existing node say all that a converted one does, and stay in its place. */
export function replaceFields(graph: SceneGraph, existing: DesignNode, node: DesignNode): void {
  const { id: _id, parentId: _parentId, childIds: _childIds, ...fields } = node;
  graph.updateNode(existing.id, fields);
}
