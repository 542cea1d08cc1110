/*
 * Walks from the copied roots into children and from instances to their components, visiting each
 * id once so that cycles end. Components found on the dependency page are returned; those copied
 * as layers themselves lie elsewhere.
 */
import type { ClipboardSnapshot } from './createCopySnapshot';

/** The components that copied layers show without holding them, also through others. */
export function neededComponents({ graph, roots, dependencyPageId }: ClipboardSnapshot): readonly string[] {
  const seen = new Set<string>();
  const visit = (id: string) => {
    const node = graph.getNode(id);
    if (!node || seen.has(id)) return;
    seen.add(id);
    if (node.type === 'INSTANCE' && node.componentId) visit(node.componentId);
    node.childIds.forEach(visit);
  };
  for (const { id } of roots) visit(id);
  return [...seen].filter((id) => graph.getNode(id)?.type === 'COMPONENT' && graph.pageOf(id) === dependencyPageId);
}
