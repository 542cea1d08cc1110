import type { DesignNode, SceneGraph } from '#design/scene';
import type { Occurrence } from '../instances/Occurrence';

/** The ids that the layers of a design have where it is open already, by their `idKey`. That of the document has an empty one. */
export type KnownIds = ReadonlyMap<string, string>;

/** What the file calls a layer. Copies in an instance have no name there: theirs is that of the layer that they are copies of, within what holds them. */
export function idKey(name: string, holderId?: string | null): string {
  return holderId ? `${holderId}/${name}` : name;
}

/** Takes a converted node into the design. Its parent doesn't list it yet: all children are listed at once, in their order. */
export function addNode(
  graph: SceneGraph,
  node: DesignNode,
  parentId: string,
  { sourceId, record }: Pick<Occurrence, 'sourceId' | 'record'>,
  knownIds: KnownIds,
): DesignNode {
  const known = knownIds.get(idKey(sourceId, record ? null : parentId));
  const id = known && !graph.nodes.has(known) ? known : graph.generateEntityId();
  return graph.registerNode(Object.assign(node, { id }), parentId);
}

/** Makes an existing node say all that a converted one does, and stay in its place. */
export function replaceFields(graph: SceneGraph, existing: DesignNode, node: DesignNode): void {
  const { id: _id, parentId: _parentId, childIds: _childIds, ...fields } = node;
  graph.updateNode(existing.id, fields);
}
