import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

export type Constraints = Pick<DesignNode, 'horizontalConstraint' | 'verticalConstraint'>;

/** How a node follows the size of what is around it. A group that has no constraints of its own does as all layers in it do. */
export function getConstraints(graph: NodeGraph, node: DesignNode): Constraints {
  const { type, horizontalConstraint, verticalConstraint } = node;
  if (type !== 'GROUP' || (horizontalConstraint !== 'MIN' && verticalConstraint !== 'MIN'))
    return { horizontalConstraint, verticalConstraint };
  const shared = sharedConstraints(graph, graph.getChildren(node.id));
  return {
    horizontalConstraint: horizontalConstraint === 'MIN' ? shared.horizontalConstraint : horizontalConstraint,
    verticalConstraint: verticalConstraint === 'MIN' ? shared.verticalConstraint : verticalConstraint,
  };
}

/** How all that the layers lie in together has to follow, so that they go on as before. Layers that differ leave it to the caller. */
export function sharedConstraints(
  graph: NodeGraph,
  nodes: readonly DesignNode[],
  otherwise: 'MIN' | 'STRETCH' = 'MIN',
): Constraints {
  const [first, ...others] = nodes.map((node) => getConstraints(graph, node));
  const shared = <Field extends keyof Constraints>(field: Field) =>
    first && others.every((other) => other[field] === first[field]) ? first[field] : otherwise;
  return { horizontalConstraint: shared('horizontalConstraint'), verticalConstraint: shared('verticalConstraint') };
}
