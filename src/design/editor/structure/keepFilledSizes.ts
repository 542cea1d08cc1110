import { type DesignNode, getSizingMode, type SceneGraph } from '#design/scene';
import { followsComponent } from './fitGroupsAround';
import { type GivenSizing, giveSizingMode, sizingIn } from './givenSizing';

/**
 * Does `work`, whatever that is. Layers that filled an auto layout stay as large where it has taken them out of that, or has ended the auto layout
 * around them.
 */
export function keepFilledSizes<Result>(graph: SceneGraph, work: () => Result): Result {
  const before = new Map<DesignNode, GivenSizing | undefined>();
  const note = (node: DesignNode) => {
    if (!before.has(node)) before.set(node, sizingIn(graph, graph.parentOf(node), node));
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
  // Parts of instances are as large as in their components.
  for (const [node, sizing] of before)
    if (graph.getNode(node.id) === node && !followsComponent(graph, node.parentId ?? ''))
      keepFilledSize(graph, node, sizing);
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
