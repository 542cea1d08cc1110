import {
  type DesignNode,
  getSizingMode,
  isOverridden,
  type LayoutAxis,
  type SceneGraph,
  type Size,
} from '#design/scene';
import { followsComponent } from './fitGroupsAround';
import { type GivenSizing, giveSizingMode, sizingIn, writeSizing } from './givenSizing';

/**
 * Does `work`, whatever that is. Layers that filled an auto layout stay as large where it has taken them out of that, or has ended the auto layout
 * around them.
 */
export function keepFilledSizes<Result>(graph: SceneGraph, work: () => Result): Result {
  const before = new Map<DesignNode, Filled>();
  const note = (node: DesignNode) => {
    if (before.has(node)) return;
    const sizing = sizingIn(graph, graph.parentOf(node), node);
    before.set(node, { sizing, sides: filledSides(node, sizing) });
  };
  const stop = graph.observeNodeChanges({
    before(node, _, changes = {}) {
      if ('parentId' in changes || 'layoutPositioning' in changes) note(node);
      if ('layoutMode' in changes) graph.getChildren(node.id).forEach(note);
    },
    created() {},
  });
  let result: Result;
  try {
    result = work();
  } finally {
    stop();
  }
  for (const [node, { sizing, sides }] of before) {
    if (graph.getNode(node.id) !== node) continue;
    const parent = graph.parentOf(node);
    const isPart = parent && followsComponent(graph, parent.id);
    // Parts of instances are as large as in their components, unless the auto layout has ended in the instance alone.
    if (isPart && (parent.layoutMode !== 'NONE' || !isOverridden(graph, parent.id, 'layoutMode'))) continue;
    keepFilledSize(graph, node, sizing);
    if (isPart) writeSizing(graph, node, sides);
  }
  return result;
}

/** The same for one layer that had its size from `before`. */
export function keepFilledSize(graph: SceneGraph, node: DesignNode, before: GivenSizing | undefined): void {
  const now = sizingIn(graph, graph.parentOf(node), node);
  if (!before || now?.parentId === before.parentId) return;
  for (const [k, [axis, mode]] of before.modes.entries())
    if (mode === 'FILL' && (now?.modes[k][1] ?? getSizingMode(graph, node, axis)) === 'HUG')
      giveSizingMode(graph, node, axis, 'FIXED');
}

interface Filled {
  readonly sizing: GivenSizing | undefined;
  readonly sides: Partial<Size>;
}

function filledSides({ width, height }: DesignNode, sizing: GivenSizing | undefined): Partial<Size> {
  const fills = (side: LayoutAxis) => sizing?.modes.some(([axis, mode]) => axis === side && mode === 'FILL');
  return { ...(fills('HORIZONTAL') && { width }), ...(fills('VERTICAL') && { height }) };
}
