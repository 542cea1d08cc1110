import {
  type DesignNode,
  getSizingMode,
  isRowOrColumn,
  type LayoutAxis,
  type SceneGraph,
  type SizingMode,
  sizingModeChange,
  sizingModeWithParent,
} from '#design/scene';

/** How a layer in a row or a column gets its width and height. */
export interface GivenSizing {
  readonly layoutMode: DesignNode['layoutMode'];
  readonly modes: readonly (readonly [LayoutAxis, SizingMode])[];
}

/** undefined where no row or column has a say. */
export function sizingIn(parent: DesignNode | undefined, node: DesignNode): GivenSizing | undefined {
  if (!parent || !isRowOrColumn(parent) || node.layoutPositioning === 'ABSOLUTE') return;
  const modes = axes.map((axis) => [axis, sizingModeWithParent(parent, node, axis)] as const);
  return { layoutMode: parent.layoutMode, modes };
}

/** Between a row and a column, what fills, hugs or is fixed in width stays so, and the same in height. */
export function takeOverSizing(graph: SceneGraph, node: DesignNode, before: GivenSizing | undefined): void {
  const now = before && sizingIn(graph.parentOf(node), node);
  if (!now || now.layoutMode === before.layoutMode) return;
  for (const [axis, mode] of before.modes)
    if (getSizingMode(graph, node, axis) !== mode) graph.updateNode(node.id, sizingModeChange(graph, node, axis, mode));
}

/** `turn` makes a column around the layers of a row, or the other way round. */
export function keepSizingModes(graph: SceneGraph, nodes: readonly DesignNode[], turn: () => void): void {
  const before = nodes.map((node) => sizingIn(graph.parentOf(node), node));
  turn();
  for (const [k, node] of nodes.entries()) takeOverSizing(graph, node, before[k]);
}

const axes = ['HORIZONTAL', 'VERTICAL'] as const;
