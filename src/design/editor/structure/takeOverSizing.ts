import { type DesignNode, getSizingMode, isRowOrColumn, type LayoutAxis, type SceneGraph } from '#design/scene';
import { filledLength } from '#design/text';
import { type GivenSizing, giveSizingMode, sizingIn, writeSizing } from './givenSizing';
import { keepFilledSize } from './keepFilledSizes';

/**
 * Between a row and a column, what fills, hugs or is fixed in width stays so, and the same in height. What filled one fills any other, and stays as
 * large where there is none.
 */
export function takeOverSizing(graph: SceneGraph, node: DesignNode, before: GivenSizing | undefined): void {
  const now = sizingIn(graph, graph.parentOf(node), node);
  const isTurned = (now?.layoutMode === 'VERTICAL') !== (before?.layoutMode === 'VERTICAL');
  if (before && now)
    for (const [axis, mode] of before.modes)
      if ((isTurned || mode === 'FILL') && getSizingMode(graph, node, axis) !== mode)
        giveSizingMode(graph, node, axis, mode);
  keepFilledSize(graph, node, before);
}

/** The same for a layer that came from elsewhere. Where it lies freely, or did, it forgets what it fills: in a row that means another side than in a column. */
export function settleSizing(graph: SceneGraph, node: DesignNode, before: GivenSizing | undefined): void {
  takeOverSizing(graph, node, before);
  if (!before || !sizingIn(graph, graph.parentOf(node), node)) forgetFilling(graph, node);
}

export function forgetFilling(graph: SceneGraph, node: DesignNode): void {
  writeSizing(graph, node, {
    ...(node.layoutGrow > 0 && { layoutGrow: 0 }),
    ...(node.layoutAlignSelf === 'STRETCH' && { layoutAlignSelf: 'AUTO' }),
  });
}

/** What came into a row or column together fills it in its direction only where there is room. It would be gone from the canvas otherwise. */
export function keepInSight(graph: SceneGraph, nodes: readonly DesignNode[]): void {
  const [parent] = nodes.map((node) => graph.parentOf(node));
  if (!parent || !isRowOrColumn(parent) || filledLength(graph, parent) >= leastLength) return;
  const axis: LayoutAxis = parent.layoutMode === 'VERTICAL' ? 'VERTICAL' : 'HORIZONTAL';
  for (const node of nodes) if (getSizingMode(graph, node, axis) === 'FILL') giveSizingMode(graph, node, axis, 'FIXED');
}

/** Nobody can take hold of less. */
const leastLength = 10;
