import { type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { translate } from '#platform';
import { useEditor } from '../../useEditor';
import styles from './LayerList.module.css';
import { LayerRow } from './LayerRow';
import { useRowDrag } from './useRowDrag';

/** The layers from the top one down. Rows are dragged to another place; the arrow keys go from row to row, with Alt they take the layer along. */
export function LayerList() {
  const editor = useEditor();
  const { layers, selectedId, chosenIds } = useEditor(({ view, selectedLayerId, selectedLayerIds }) => ({
    layers: view.layers,
    selectedId: selectedLayerId,
    chosenIds: selectedLayerIds,
  }));
  const { place, handlers } = useRowDrag();
  const selectedPlace = layers.findIndex(({ id }) => id === selectedId);
  const tabStop = layers.at(selectedPlace);
  const list = useRef<HTMLUListElement>(null);
  // When another layer is selected or this one moves, and never while somebody scrolls.
  useLayoutEffect(() => {
    if (selectedPlace >= 0) rowOf(list.current, selectedId)?.scrollIntoView({ block: 'nearest' });
  }, [selectedId, selectedPlace]);

  function moveByKey(event: KeyboardEvent<HTMLUListElement>): void {
    const step = { ArrowUp: 1, ArrowDown: -1 }[event.key];
    if (!step || !(event.target instanceof HTMLButtonElement)) return;
    event.preventDefault();
    event.stopPropagation();
    if (event.altKey) {
      editor.layers.moveSelectedLayerStep(step > 0 ? 1 : -1);
      return;
    }
    // After a deletion none is selected, and the focus is on the row that took the place.
    const from = selectedId ?? event.target.closest<HTMLElement>('[data-layer]')?.dataset.layer;
    const next = layers[layers.findIndex(({ id }) => id === from) + step];
    if (!next) return;
    editor.layers.selectLayer(next.id);
    rowOf(event.currentTarget, next.id)?.querySelector('button')?.focus();
  }

  return (
    <ul ref={list} className={styles.list} aria-label={translate('Слои')} onKeyDown={moveByKey} {...handlers}>
      {layers.toReversed().map((layer) => (
        <LayerRow
          key={layer.id}
          layer={layer}
          isSelected={layer.id === selectedId || (chosenIds?.includes(layer.id) ?? false)}
          isTabStop={layer === tabStop}
          drop={place?.id === layer.id ? place.edge : undefined}
        />
      ))}
    </ul>
  );
}

function rowOf(list: Element | null, id: string | null): Element | null | undefined {
  return list?.querySelector(`[data-layer="${CSS.escape(id ?? '')}"]`);
}
