import type { DesignNode, SceneGraph } from '#design/scene';

/** The frame with auto layout that a layer is, and those in whose flow it lies, from the inside. */
export function* framesAround(graph: SceneGraph, layer: DesignNode): Generator<DesignNode> {
  let next: DesignNode | undefined = layer;
  while (next) {
    if (next.layoutMode !== 'NONE') yield next;
    const parent = graph.parentOf(next);
    next = parent && parent.layoutMode !== 'NONE' && next.layoutPositioning !== 'ABSOLUTE' ? parent : undefined;
  }
}
