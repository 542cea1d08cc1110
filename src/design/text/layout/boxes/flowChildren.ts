import type { DesignNode, SceneGraph } from '#design/scene';

/** The children that auto layout places, hidden ones too. */
export function flowChildren(graph: SceneGraph, frame: DesignNode): DesignNode[] {
  return graph.getChildren(frame.id).filter(({ layoutPositioning }) => layoutPositioning !== 'ABSOLUTE');
}

export function visibleFlowChildren(graph: SceneGraph, frame: DesignNode): DesignNode[] {
  return flowChildren(graph, frame).filter(({ visible }) => visible);
}
