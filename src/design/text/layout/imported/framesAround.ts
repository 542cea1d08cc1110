import type { DesignNode, NodeChanges, SceneGraph } from '#design/scene';

/**
 * The frame with auto layout that a layer is, and those in whose flow it lies, from the inside. Where it is about to change, those count, too, that it
 * only becomes or joins by that.
 */
export function* framesAround(graph: SceneGraph, layer: DesignNode, changes: NodeChanges = {}): Generator<DesignNode> {
  let next: DesignNode | undefined = layer;
  let states: readonly NodeChanges[] = [layer, changes];
  while (next) {
    if (states.some(({ layoutMode = 'NONE' }) => layoutMode !== 'NONE')) yield next;
    const flows = states.some(({ layoutPositioning }) => layoutPositioning === 'AUTO');
    const parent = graph.parentOf(next);
    next = flows && parent && parent.layoutMode !== 'NONE' ? parent : undefined;
    if (next) states = [next];
  }
}
