import { type DragEvent, useRef, useState } from 'react';
import { findEditableLayer } from '../../layers/findLayer';
import { useEditor } from '../../useEditor';

/** Where a dragged row would land: beside this layer's row. */
export interface DropPlace {
  id: string;
  edge: 'above' | 'below';
}

/**
 * Lets the rows below an element be dragged to another place. A row carries its layer's id in `data-layer`. What is `draggable` in a row itself keeps its
 * presses: they drag nothing.
 */
export function useRowDrag() {
  const editor = useEditor();
  const dragged = useRef<string>(undefined);
  const [place, setPlace] = useState<DropPlace>();
  const end = () => {
    dragged.current = undefined;
    setPlace(undefined);
  };
  return {
    place,
    handlers: {
      onDragStart(event: DragEvent) {
        const row = rowOf(event);
        const id = row?.dataset.layer ?? '';
        if (event.target !== row || !findEditableLayer(editor, id)) return event.preventDefault();
        dragged.current = id;
        event.dataTransfer.effectAllowed = 'move';
        event.dataTransfer.setData('application/x-vux-layer', id);
      },
      onDragOver(event: DragEvent) {
        const row = rowOf(event);
        const id = row?.dataset.layer;
        if (!dragged.current || !id) return;
        event.preventDefault();
        const { top, height } = row.getBoundingClientRect();
        const edge = event.clientY < top + height / 2 ? 'above' : 'below';
        setPlace((before) => (before?.id === id && before.edge === edge ? before : { id, edge }));
      },
      onDrop(event: DragEvent) {
        if (!dragged.current || !place) return;
        event.preventDefault();
        editor.layers.moveLayerRelative(dragged.current, place.id, place.edge === 'above');
        end();
      },
      onDragEnd: end,
    },
  };
}

function rowOf({ target }: DragEvent): HTMLElement | null {
  return target instanceof Element ? target.closest<HTMLElement>('[data-layer]') : null;
}
