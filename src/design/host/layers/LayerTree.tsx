import { type KeyboardEvent, type PointerEvent as ReactPointerEvent, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { createHold } from '#design/canvas';
import type { Editor } from '#design/editor';
import { isWalking, translate } from '#platform';
import type { DesignShell } from '../shell/createDesignShell';
import { LayerRow } from './LayerRow';
import styles from './LayersPanel.module.css';
import { layerTreeRows } from './layerTreeRows';
import { RowList } from './RowList';
import type { ClosedLayers } from './useClosedLayers';
import { useLayerDrag } from './useLayerDrag';

interface LayerTreeProps {
  shell: DesignShell;
  editor: Editor;
  closedLayers: ClosedLayers;
  query: string;
  /** A press adds to the selected layers. */
  isAdding: boolean;
  /** On a phone, where the list isn't always there. */
  isOpen: boolean;
}

/** The layers of the page. The arrow keys go through them, sideways they open and close. */
export function LayerTree({ shell, editor, closedLayers, query, isAdding, isOpen }: LayerTreeProps) {
  const { graph, state } = editor;
  const { isClosed, toggle } = closedLayers;
  const drag = useLayerDrag(shell, editor);
  const [hold] = useState(createHold);
  const list = useRef<HTMLUListElement>(null);
  /** After a press of the mouse the arrows move the layer on the canvas. */
  const isByKeyboard = useRef(false);
  const rows = layerTreeRows(graph, state.currentPageId, isClosed, query);

  const selected = [...state.selectedIds].at(-1);
  /** What has had the focus since that was selected. */
  const [focus, setFocus] = useState<{ id: string; selected: string | undefined }>();
  const focused = focus && focus.selected === selected ? focus.id : selected;
  /** Where the Tab key comes to. When that layer goes, the one that takes its place. */
  const place = useRef(0);
  const found = rows.findIndex(({ node }) => node.id === focused);
  const stop = found < 0 ? Math.min(place.current, rows.length - 1) : found;
  useLayoutEffect(() => {
    if (found >= 0) place.current = found;
    else if (isByKeyboard.current && document.activeElement === document.body) focusStop();
  });
  const layer = graph.getNode(selected ?? '');
  /** Changes when the selected layer is moved up or down among its siblings, or into another layer. */
  const order = layer && `${layer.parentId} ${graph.parentOf(layer)?.childIds.indexOf(layer.id)}`;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only then, and never while somebody scrolls
  useLayoutEffect(() => {
    list.current?.querySelector('[data-selected][data-stop]')?.scrollIntoView({ block: 'nearest' });
  }, [selected, isOpen, order]);

  const press = {
    onPointerDown({ pointerType, nativeEvent }: ReactPointerEvent) {
      isByKeyboard.current = false;
      if (pointerType === 'touch') hold.begin(nativeEvent);
    },
    onPointerUp: hold.end,
    onPointerCancel: hold.end,
  };

  function focusStop(): void {
    list.current?.querySelector<HTMLElement>('[data-stop] > [aria-pressed]')?.focus();
  }

  function focusRow(index: number): void {
    const id = rows[index]?.node.id;
    if (!id) return;
    // The row may have been out of view until now.
    flushSync(() => setFocus({ id, selected }));
    focusStop();
  }

  function walk(event: KeyboardEvent, index: number): void {
    const { key, shiftKey, altKey, ctrlKey, metaKey } = event;
    if (!isByKeyboard.current || shiftKey || altKey || ctrlKey || metaKey) return;
    const { node, depth } = rows[index];
    const canToggle = !query && node.childIds.length > 0;
    const next = {
      ArrowDown: index + 1,
      ArrowUp: index - 1,
      Home: 0,
      End: rows.length - 1,
      ArrowRight: canToggle ? index + 1 : index,
      ArrowLeft: rows.findLastIndex((row, k) => k < index && row.depth < depth),
    }[key];
    if (next === undefined) return;
    event.preventDefault();
    if (canToggle && key === (isClosed(node) ? 'ArrowRight' : 'ArrowLeft')) toggle(node);
    else focusRow(next);
  }

  /** So many rows of what a layer holds stand between it and its next sibling. */
  function rowsInside(index: number): number {
    const next = rows.findIndex((row, k) => k > index && row.depth <= rows[index].depth);
    return (next < 0 ? rows.length : next) - index - 1;
  }

  if (!rows.length) {
    const text = query ? 'Слои не найдены' : 'Выберите инструмент и нарисуйте первый элемент на холсте.';
    return <p className={styles.empty}>{translate(text)}</p>;
  }
  return (
    <RowList
      list={list}
      label={translate('Слои')}
      rows={rows}
      kept={[stop, rows.findIndex(({ node }) => node.id === drag.row)]}
    >
      {({ node }, index) => (
        <LayerRow
          shell={shell}
          editor={editor}
          node={node}
          isClosed={isClosed(node)}
          isStop={index === stop}
          isAdding={isAdding}
          drag={drag}
          rowsInside={drag.edgeAt(node.id) === 'below' ? rowsInside(index) : 0}
          press={press}
          onToggle={() => toggle(node)}
          onFocus={() => {
            isByKeyboard.current = isWalking();
            setFocus({ id: node.id, selected });
          }}
          onKeyDown={(event) => walk(event, index)}
        />
      )}
    </RowList>
  );
}
