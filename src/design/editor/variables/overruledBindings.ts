import {
  boundPaintColors,
  type DesignNode,
  isDeepEqual,
  type NodeChanges,
  type Paint,
  type SceneGraph,
} from '#design/scene';

/** What somebody sets to another value no longer follows a variable, which would take it back. Answers with the fields of such bindings. */
export function overruledBindings(graph: SceneGraph, node: DesignNode, changes: NodeChanges): string[] {
  const shown = boundPaintColors(graph, node);
  return Object.entries(node.boundVariables).flatMap(([path, variableId]) => {
    const [field, index] = path.split('/');
    if (!(field in changes)) return [];
    if (index !== undefined && (field === 'fills' || field === 'strokes')) {
      const after = changes[field]?.[Number(index)];
      return [node, shown].some((before) => hasSameColor(before[field]?.[Number(index)], after)) ? [] : path;
    }
    const value = Reflect.get(changes, field);
    const followed = [Reflect.get(node, field), graph.resolveVariableForNode(node.id, variableId)];
    return followed.some((each) => isDeepEqual(each, value)) ? [] : path;
  });
}

/** A colour that follows a variable takes its transparency from there, too. */
function hasSameColor(a?: Paint, b?: Paint): boolean {
  return a !== undefined && a.opacity === b?.opacity && isDeepEqual(a.color, b.color);
}
