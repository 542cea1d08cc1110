import type { SceneGraph } from '#design/scene';

/** The outermost layers that lie above a node on its page. */
export function layersInFront(graph: SceneGraph, nodeId: string): Set<string> {
  const ids = new Set<string>();
  const pageId = graph.pageOf(nodeId);
  graph.closest(nodeId, (each) => {
    const siblings = graph.parentOf(each)?.childIds ?? [];
    for (const id of siblings.slice(siblings.indexOf(each.id) + 1)) ids.add(id);
    return each.parentId === pageId;
  });
  return ids;
}
