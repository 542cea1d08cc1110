import { useState } from 'react';
import type { Editor } from '#design/editor';
import type { SceneGraph } from '#design/scene';

export type ClosedLayers = ReturnType<typeof useClosedLayers>;

/** Which layers of the page are closed in their list. At first none, but on long pages all; whatever a selected layer lies in opens. */
export function useClosedLayers({ graph, state }: Editor) {
  const { currentPageId, selectedIds } = state;
  const [byPage, setByPage] = useState<Readonly<Record<string, ReadonlySet<string>>>>({});
  const closed = byPage[currentPageId] ?? none;
  const close = (ids: ReadonlySet<string>) => setByPage({ ...byPage, [currentPageId]: ids });

  const selected = [...selectedIds].at(-1);
  const [revealed, setRevealed] = useState<string>();
  if (!byPage[currentPageId] && graph.getNode(currentPageId)?.childIds.length) {
    close(closedAtFirst(graph, currentPageId));
  } else if (selected !== revealed) {
    setRevealed(selected);
    if (selected) reveal(selected);
  }

  function reveal(id: string): void {
    const next = new Set(closed);
    graph.closest(id, (around) => around.id !== id && !next.delete(around.id) && around.type === 'CANVAS');
    if (next.size < closed.size) close(next);
  }

  return {
    closed,
    toggle(id: string): void {
      const next = new Set(closed);
      if (!next.delete(id)) next.add(id);
      close(next);
    },
  };
}

function closedAtFirst(graph: SceneGraph, pageId: string): ReadonlySet<string> {
  const layers = graph.flattenTree(pageId);
  return new Set(layers.length > 50 ? layers.flatMap(({ node }) => (node.childIds.length ? node.id : [])) : []);
}

const none: ReadonlySet<string> = new Set();
