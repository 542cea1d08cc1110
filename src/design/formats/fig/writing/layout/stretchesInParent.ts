import { type DesignNode, isRowOrColumn, type SceneGraph } from '#design/scene';

/** Whether a layer is stretched because all in its parent are. Files say that of each layer. */
export function stretchesInParent(graph: SceneGraph, node: DesignNode): boolean {
  const parent = graph.parentOf(node);
  const isLaidOut = node.layoutAlignSelf === 'AUTO' && node.layoutPositioning !== 'ABSOLUTE';
  return Boolean(isLaidOut && parent && isRowOrColumn(parent) && parent.counterAxisAlign === 'STRETCH');
}
