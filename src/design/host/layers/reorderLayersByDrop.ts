import type { Editor } from '#design/editor';

/** Beside which layer others are dropped. Above it in the list is in front of it on the canvas. */
export interface LayerDrop {
  readonly id: string;
  readonly edge: 'above' | 'below';
}

/** Puts the dragged layers beside their sibling, in the order in which they already lie. Locked ones stay. */
export function reorderLayersByDrop(editor: Editor, dragged: ReadonlySet<string>, { id, edge }: LayerDrop): void {
  const { graph } = editor;
  const target = graph.getNode(id);
  const parent = target && graph.parentOf(target);
  if (!parent || dragged.has(id)) return;
  const moved = parent.childIds.filter((child) => dragged.has(child) && !graph.getNode(child)?.locked);
  const order = parent.childIds.filter((child) => !moved.includes(child));
  order.splice(order.indexOf(id) + (edge === 'above' ? 1 : 0), 0, ...moved);
  if (order.every((child, k) => child === parent.childIds[k])) return;
  editor.setChildOrder(parent.id, order, 'Reorder layers');
  editor.select(moved);
}
