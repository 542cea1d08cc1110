import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

export type Constraints = Pick<DesignNode, 'horizontalConstraint' | 'verticalConstraint'>;

/** How a node follows the size of what is around it. A group that has no constraints of its own does as all layers in it do. */
export function getConstraints(graph: NodeGraph, node: DesignNode): Constraints {
  const { type, horizontalConstraint, verticalConstraint } = node;
  const own = { horizontalConstraint, verticalConstraint };
  if (type !== 'GROUP' || (horizontalConstraint !== 'MIN' && verticalConstraint !== 'MIN')) return own;
  const layers = graph.getChildren(node.id).map((layer) => getConstraints(graph, layer));
  const shared = <Field extends keyof Constraints>(field: Field) =>
    own[field] === 'MIN' && layers.length && layers.every((layer) => layer[field] === layers[0][field])
      ? layers[0][field]
      : own[field];
  return { horizontalConstraint: shared('horizontalConstraint'), verticalConstraint: shared('verticalConstraint') };
}
