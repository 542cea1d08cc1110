import type { NodeGraph } from '../document/NodeGraph';
import { isTurned } from '../geometry/localMatrix';
import { agreesOn } from '../nodes/agreesOn';
import type { DesignNode } from '../nodes/DesignNode';
import { GROUP_NODE_TYPES } from '../nodes/DesignNodeType';

export type Constraints = Pick<DesignNode, 'horizontalConstraint' | 'verticalConstraint'>;

/** How a node follows the size of what is around it. A group does as all layers in it do, and only where they say nothing as it says itself. */
export function getConstraints(graph: NodeGraph, node: DesignNode): Constraints {
  const { type, horizontalConstraint, verticalConstraint } = node;
  if (!GROUP_NODE_TYPES.has(type)) return { horizontalConstraint, verticalConstraint };
  const shared = sharedConstraints(graph, graph.getChildren(node.id));
  return {
    horizontalConstraint: shared.horizontalConstraint === 'MIN' ? horizontalConstraint : shared.horizontalConstraint,
    verticalConstraint: shared.verticalConstraint === 'MIN' ? verticalConstraint : shared.verticalConstraint,
  };
}

/** Whether each layer in a group follows the frame around it in a way of its own, and the group only goes around them. One that is turned takes them along. */
export function followsInParts(graph: NodeGraph, group: DesignNode): boolean {
  if (!GROUP_NODE_TYPES.has(group.type) || isTurned(group)) return false;
  const layers = graph.getChildren(group.id);
  const [first, ...others] = layers.map((layer) => getConstraints(graph, layer));
  return (
    others.some((other) => !agreesOn(['horizontalConstraint', 'verticalConstraint'], other, first)) ||
    layers.some((layer) => followsInParts(graph, layer))
  );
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
