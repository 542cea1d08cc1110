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

/** How a layer in an auto layout gets its width and height. */
export interface GivenSizing {
  readonly layoutMode: DesignNode['layoutMode'];
  readonly modes: readonly (readonly [LayoutAxis, SizingMode])[];
}

/** undefined where no auto layout has a say. */
export function sizingIn(parent: DesignNode | undefined, node: DesignNode): GivenSizing | undefined {
  if (!parent || parent.layoutMode === 'NONE' || node.layoutPositioning === 'ABSOLUTE') return;
  const modes = axes.map((axis) => [axis, sizingModeWithParent(parent, node, axis)] as const);
  return { layoutMode: parent.layoutMode, modes };
}

/**
 * Between a row and a column, what fills, hugs or is fixed in width stays so, and the same in height. Frames that leave all auto layouts stay as large as
 * they filled the last one.
 */
export function takeOverSizing(graph: SceneGraph, node: DesignNode, before: GivenSizing | undefined): void {
  if (!before) return;
  const now = sizingIn(graph.parentOf(node), node);
  const isTurned = now && now.layoutMode !== before.layoutMode && isRowOrColumn(now) && isRowOrColumn(before);
  for (const [axis, mode] of before.modes) {
    const current = getSizingMode(graph, node, axis);
    if (isTurned && current !== mode) graph.updateNode(node.id, sizingModeChange(graph, node, axis, mode));
    if (!now && mode === 'FILL' && current === 'HUG' && node.type !== 'TEXT')
      graph.updateNode(node.id, sizingModeChange(graph, node, axis, 'FIXED'));
  }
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
