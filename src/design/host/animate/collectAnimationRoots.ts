import type { SceneGraph } from '#design/scene';

/** The selected layers that can be seen, or all of the page, without those within others; the first lies at the bottom. */
export function collectAnimationRoots(graph: SceneGraph, pageId: string, selectedIds: ReadonlySet<string>): string[] {
  const page = graph.getNode(pageId);
  if (!page) throw new Error('Страница дизайна не найдена.');
  const candidates = selectedIds.size ? selectedIds : new Set(page.childIds);
  const rootsBelow = (id: string): string[] => {
    if (candidates.has(id) && graph.getNode(id)?.visible) return [id];
    return graph.getChildren(id).flatMap((child) => rootsBelow(child.id));
  };
  return page.childIds.flatMap(rootsBelow);
}
