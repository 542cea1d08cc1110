import { type DesignNode, getSizingMode, isRowOrColumn, type SceneGraph, sizingModeChange } from '#design/scene';

/** Between a row and a column, what fills, hugs or is fixed in width stays so, and the same in height. `turn` makes the one of the other around the layers. */
export function keepSizingModes(graph: SceneGraph, nodes: readonly DesignNode[], turn: () => void): void {
  const directionOf = (node: DesignNode) => {
    const parent = graph.parentOf(node);
    return parent && isRowOrColumn(parent) && node.layoutPositioning !== 'ABSOLUTE' ? parent.layoutMode : undefined;
  };
  const before = nodes.map((node) => ({
    node,
    direction: directionOf(node),
    modes: axes.map((axis) => [axis, getSizingMode(graph, node, axis)] as const),
  }));
  turn();
  for (const { node, direction, modes } of before) {
    const next = directionOf(node);
    if (!direction || !next || next === direction) continue;
    for (const [axis, mode] of modes)
      if (getSizingMode(graph, node, axis) !== mode)
        graph.updateNode(node.id, sizingModeChange(graph, node, axis, mode));
  }
}

const axes = ['HORIZONTAL', 'VERTICAL'] as const;
