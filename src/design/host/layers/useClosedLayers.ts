import { useState } from 'react';
import type { Editor } from '#design/editor';
import type { DesignNode, SceneGraph } from '#design/scene';

export type ClosedLayers = ReturnType<typeof useClosedLayers>;

/**
 * Which layers of the page are closed in their list. At first only instances, whose layers are their component's business,
 * but on long pages all; whatever a selected layer lies in opens.
 */
export function useClosedLayers({ graph, state }: Editor) {
  const { currentPageId, selectedIds } = state;
  /** By page, open instances and all others that are closed. */
  const [byPage, setByPage] = useState<Readonly<Record<string, ReadonlySet<string>>>>({});
  const turned = byPage[currentPageId] ?? none;
  const turn = (ids: ReadonlySet<string>) => setByPage({ ...byPage, [currentPageId]: ids });
  const isClosed = (node: DesignNode) => turned.has(node.id) !== isInstance(node);

  const selected = graph.getNode([...selectedIds].at(-1) ?? '');
  /** Changes also when the layer comes into another one. */
  const place = selected && `${selected.parentId} ${selected.id}`;
  const [revealed, setRevealed] = useState<string>();
  if (!byPage[currentPageId] && graph.getNode(currentPageId)?.childIds.length) {
    turn(closedAtFirst(graph, currentPageId));
  } else if (place !== revealed) {
    setRevealed(place);
    if (selected) reveal(selected);
  }

  function reveal(layer: DesignNode): void {
    const around: DesignNode[] = [];
    graph.closest(layer.parentId ?? '', (node) => node.type === 'CANVAS' || !around.push(node));
    toggle(around.filter(isClosed));
  }

  function toggle(layers: readonly DesignNode[]): void {
    const next = new Set(turned);
    for (const { id } of layers) if (!next.delete(id)) next.add(id);
    if (layers.length) turn(next);
  }

  return { isClosed, toggle: (layer: DesignNode) => toggle([layer]) };
}

function closedAtFirst(graph: SceneGraph, pageId: string): ReadonlySet<string> {
  const layers = graph.flattenTree(pageId);
  const isLong = layers.length > 50;
  return new Set(layers.flatMap(({ node }) => (isLong && node.childIds.length && !isInstance(node) ? node.id : [])));
}

const isInstance = ({ type }: DesignNode) => type === 'INSTANCE';

const none: ReadonlySet<string> = new Set();
