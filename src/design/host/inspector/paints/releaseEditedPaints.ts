import { boundPaintColors, type DesignNode, isDeepEqual, type NodeChanges, type SceneGraph } from '#design/scene';

/** Takes edits of a layer as it is now. A paint whose colour they change, or that they move, follows no variable any more. */
export function releaseEditedPaints(graph: SceneGraph, node: DesignNode): (changes: NodeChanges) => NodeChanges {
  const shown = boundPaintColors(graph, node);
  const bindings = Object.entries(node.boundVariables);
  return (changes) => {
    const kept = bindings.filter(([field]) => {
      const [list, index] = field.split('/');
      if ((list !== 'fills' && list !== 'strokes') || !changes[list]) return true;
      const [before, after] = [shown[list]?.[Number(index)], changes[list][Number(index)]];
      return !before || (isDeepEqual(before.color, after?.color) && before.opacity === after?.opacity);
    });
    return kept.length === bindings.length ? changes : { ...changes, boundVariables: Object.fromEntries(kept) };
  };
}
