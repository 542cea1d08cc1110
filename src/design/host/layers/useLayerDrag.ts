/*
 * Holds the state of a drag in the layer list. `start` notes the row in the hand and the ids that
 * go with it, `over` keeps the sibling and edge where they would land, and `drop` hands both to
 * `reorderLayersByDrop` through the shell. `end` clears both states, and `drop` calls it, too.
 */
import { type DragEvent, useState } from 'react';
import type { Editor } from '#design/editor';
import type { DesignNode } from '#design/scene';
import type { DesignShell } from '../shell/createDesignShell';
import { type LayerDrop, reorderLayersByDrop } from './reorderLayersByDrop';

export type LayerDrag = ReturnType<typeof useLayerDrag>;

/** Layers of the list are dragged to another place among their siblings. */
export function useLayerDrag(shell: DesignShell, { graph, state }: Editor) {
  const [dragged, setDragged] = useState<{ row: string; ids: ReadonlySet<string> }>();
  const [drop, setDrop] = useState<LayerDrop>();

  function end(): void {
    setDragged(undefined);
    setDrop(undefined);
  }

  return {
    /** A finger that rests on a row opens the menu instead. */
    isPossible: matchMedia('(any-pointer: fine)').matches,
    /** The layer whose row is in the hand. */
    row: dragged?.row,
    edgeAt: (id: string) => (drop?.id === id ? drop.edge : undefined),

    start({ dataTransfer }: DragEvent, { id, parentId }: DesignNode): void {
      const isSibling = (other: string) => graph.getNode(other)?.parentId === parentId;
      // A selected row takes along the selected layers with its parent; a row outside the
      // selection goes alone.
      const ids = state.selectedIds.has(id) ? [...state.selectedIds].filter(isSibling) : [id];
      dataTransfer.setData('application/x-vux-design-layer', id);
      dataTransfer.effectAllowed = 'move';
      setDragged({ row: id, ids: new Set(ids) });
    },
    over(event: DragEvent, { id, parentId }: DesignNode): void {
      if (!dragged) return;
      const isSibling = graph.getNode(dragged.row)?.parentId === parentId && !dragged.ids.has(id);
      if (!isSibling) {
        setDrop(undefined);
        return;
      }
      // The browser allows a drop only where this is called, so it comes after the check for
      // siblings.
      event.preventDefault();
      event.dataTransfer.dropEffect = 'move';
      const { top, height } = event.currentTarget.getBoundingClientRect();
      // With a top of 100 and a height of 32, 110 is above and 116 is already below.
      const edge = event.clientY < top + height / 2 ? 'above' : 'below';
      // `dragover` repeats while the pointer rests; an equal but new object would draw the list
      // anew each time.
      if (drop?.id !== id || drop.edge !== edge) setDrop({ id, edge });
    },
    drop(event: DragEvent): void {
      event.preventDefault();
      if (dragged && drop) shell.act((editor) => reorderLayersByDrop(editor, dragged.ids, drop));
      end();
    },
    end,
  };
}
