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
import { filledLength } from '#design/text';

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

/** What came into a row or column together fills it in its direction only where there is room. It would be gone from the canvas otherwise. */
export function keepInSight(graph: SceneGraph, nodes: readonly DesignNode[]): void {
  const [parent] = nodes.map((node) => graph.parentOf(node));
  if (!parent || !isRowOrColumn(parent) || filledLength(graph, parent) >= leastLength) return;
  stopFilling(graph, nodes, [parent.layoutMode === 'VERTICAL' ? 'VERTICAL' : 'HORIZONTAL']);
}

/** Layers that fill a row or column stay as long as they are, whatever becomes of that. */
export function stopFilling(
  graph: SceneGraph,
  nodes: readonly DesignNode[],
  along: readonly LayoutAxis[] = axes,
): void {
  for (const node of nodes)
    for (const axis of along)
      if (getSizingMode(graph, node, axis) === 'FILL')
        graph.updateNode(node.id, sizingModeChange(graph, node, axis, 'FIXED'));
}

/** Nobody can take hold of less. */
const leastLength = 10;

const axes = ['HORIZONTAL', 'VERTICAL'] as const;
