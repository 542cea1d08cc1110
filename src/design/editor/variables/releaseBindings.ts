import { type DesignNode, isDeepEqual, type NodeChanges, type SceneGraph } from '#design/scene';

/** What somebody sets to another value no longer follows a variable, which would take it back. */
export function releaseBindings(graph: SceneGraph, node: DesignNode, changes: NodeChanges): void {
  for (const [path, variableId] of Object.entries(node.boundVariables)) {
    if (!(path.split('/')[0] in changes)) continue;
    const value = valueAt(changes, path);
    const followed = [valueAt(node, path), graph.resolveVariableForNode(node.id, variableId)];
    if (!followed.some((each) => isDeepEqual(each, value))) graph.unbindVariable(node.id, path);
  }
}

/** Of "fills/0/color" the colour of the first fill. */
function valueAt(record: object, path: string): unknown {
  return path
    .split('/')
    .reduce<unknown>((value, key) => (value instanceof Object ? Reflect.get(value, key) : undefined), record);
}
