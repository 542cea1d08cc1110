import { type DesignNode, isDeepEqual, type NodeChanges, type SceneGraph } from '#design/scene';

/** What somebody sets to another value no longer follows a variable, which would take it back. */
export function releaseBindings(graph: SceneGraph, node: DesignNode, changes: NodeChanges): void {
  for (const [field, value] of Object.entries(changes))
    if (Object.hasOwn(node.boundVariables, field) && !isDeepEqual(value, Reflect.get(node, field)))
      graph.unbindVariable(node.id, field);
}
