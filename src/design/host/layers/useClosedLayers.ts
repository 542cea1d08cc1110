import { useState } from 'react';
import type { Editor } from '#design/editor';
import type { DesignNode, SceneGraph } from '#design/scene';

export type ClosedLayers = ReturnType<typeof useClosedLayers>;

/**
 * Which layers of the page are closed in their list. At first only instances, whose layers are their component's business,
 * but on long pages all. What comes later, such as a copied screen, is closed; whatever a selected layer lies in opens.
 */
export function useClosedLayers({ graph, state }: Editor) {
  const { currentPageId, selectedIds } = state;
  /** By page, whether a layer is closed, by its id. An open instance stays open when it is detached. */
  const [byPage, setByPage] = useState<Readonly<Record<string, ReadonlyMap<string, boolean>>>>({});
  const turned = byPage[currentPageId] ?? none;
  const turn = (next: ReadonlyMap<string, boolean>) => setByPage({ ...byPage, [currentPageId]: next });
  const isClosed = (node: DesignNode) => turned.get(node.id) ?? true;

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
    if (layers.length) turn(new Map([...turned, ...layers.map((layer) => [layer.id, !isClosed(layer)] as const)]));
  }

  return { isClosed, toggle: (layer: DesignNode) => toggle([layer]) };
}

function closedAtFirst(graph: SceneGraph, pageId: string): ReadonlyMap<string, boolean> {
  const layers = graph.flattenTree(pageId);
  if (layers.length > 50) return new Map();
  return new Map(layers.map(({ node }) => [node.id, node.type === 'INSTANCE']));
}

const none: ReadonlyMap<string, boolean> = new Map();
