/*
 * Draws one row of the layer tree: a caret, the name button, and the switches for visibility and
 * lock. Changes to the design go through `shell.act`, while folding, focus, keys and long presses
 * are handed to the list that owns the rows. Dragging is shared in the same way: the row reports
 * drag events with its node and asks which edge to mark. Selection is read from the editor on
 * render and not kept here.
 */
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { EyeIcon } from '@phosphor-icons/react/dist/csr/Eye';
import { EyeSlashIcon } from '@phosphor-icons/react/dist/csr/EyeSlash';
import { LockSimpleIcon } from '@phosphor-icons/react/dist/csr/LockSimple';
import { LockSimpleOpenIcon } from '@phosphor-icons/react/dist/csr/LockSimpleOpen';
import type { ComponentProps, CSSProperties, FocusEvent, KeyboardEvent } from 'react';
import type { Editor } from '#design/editor';
import type { DesignNode } from '#design/scene';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import type { DesignShell } from '../shell/createDesignShell';
import { LayerMark } from './LayerMark';
import styles from './LayerRow.module.css';
import type { LayerDrag } from './useLayerDrag';

interface LayerRowProps {
  shell: DesignShell;
  editor: Editor;
  node: DesignNode;
  /**
   * Its children are folded away. This says nothing about a layer without children, whose caret is
   * disabled.
   */
  isClosed: boolean;
  /** The Tab key comes to this row of the list. */
  isStop: boolean;
  /** A press adds the layer to the selected ones. */
  isAdding: boolean;
  /**
   * One object serves the rows together, since a drag starts on one row and ends on another.
   */
  drag: LayerDrag;
  /** What is dropped below the layer comes below these, too. */
  rowsInside: number;
  /**
   * Spread onto the whole row, so a press on any of its buttons bubbles up to these handlers as
   * well.
   */
  press: Pick<ComponentProps<'div'>, 'onPointerDown' | 'onPointerUp' | 'onPointerCancel'>;
  onToggle(): void;
  onFocus(event: FocusEvent): void;
  onKeyDown(event: KeyboardEvent): void;
}

/**
 * The handlers are gathered in `on`, apart from what is shown. A locked layer can be selected and
 * renamed here but not dragged.
 */
export function LayerRow({
  shell,
  editor,
  node,
  isClosed,
  isStop,
  isAdding,
  drag,
  rowsInside,
  press,
  ...on
}: LayerRowProps) {
  const { graph, state } = editor;
  const { id, name, type, childIds, visible, locked, parentId } = node;
  const isSelected = state.selectedIds.has(id);
  // The search begins at the parent, so this tells of a selected layer further up and not of the
  // row's own selection.
  const isInSelected = !!parentId && !!graph.closest(parentId, (around) => state.selectedIds.has(around.id));
  // A list has one row that Tab stops at, and its name and two switches share that stop. The
  // others are reached by the arrow keys.
  const tabIndex = isStop ? 0 : -1;
  // A name of nothing but spaces would leave the row and its button labels blank.
  const shownName = name.trim() ? name : translate('Слой');
  /** Many layers have the same buttons. */
  const ofThis = (label: string) => ({ label, 'aria-label': `${label}: ${shownName}` });
  // False states become undefined because React writes `false` into a data attribute as text, and
  // a style that asks only whether the attribute is there would then match.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: what the mouse does here, the buttons under the list and the menu's key do, too
    <div
      className={styles.row}
      data-stop={isStop || undefined}
      data-selected={isSelected || undefined}
      data-in-selected={isInSelected || undefined}
      data-stem={type === 'COMPONENT' || type === 'COMPONENT_SET' || type === 'INSTANCE' || undefined}
      data-drop={drag.edgeAt(id)}
      style={{ '--inside': rowsInside } as CSSProperties}
      onFocus={on.onFocus}
      {...press}
      onContextMenu={(event) => {
        // Keeps the browser's own menu from opening over this one.
        event.preventDefault();
        shell.leaveField();
        // A layer outside the selection becomes the only selected one. Inside it the selection
        // stays, so the menu can work on several layers.
        if (!isSelected) shell.act(() => editor.select([id]));
        shell.showMenu({ x: event.clientX, y: event.clientY });
      }}
      onDragOver={(event) => drag.over(event, node)}
      onDrop={drag.drop}
    >
      <button
        type="button"
        // The arrow keys do the same.
        tabIndex={-1}
        aria-label={`${translate('Раскрыть слой')}: ${shownName}`}
        aria-expanded={childIds.length ? !isClosed : undefined}
        disabled={!childIds.length}
        className={styles.caret}
        onClick={on.onToggle}
      >
        <CaretRightIcon size={12} />
      </button>
      <button
        type="button"
        tabIndex={tabIndex}
        aria-pressed={isSelected}
        data-hidden={!visible || undefined}
        className={styles.name}
        draggable={drag.isPossible && !locked}
        onDragStart={(event) => drag.start(event, node)}
        onDragEnd={drag.end}
        onKeyDown={on.onKeyDown}
        onClick={({ shiftKey, metaKey, ctrlKey }) =>
          shell.act(() => editor.select([id], isAdding || shiftKey || metaKey || ctrlKey))
        }
        onDoubleClick={({ clientX, currentTarget }) =>
          shell.act(() => {
            // A double click with Shift or Ctrl held may have left others selected, and zooming
            // and renaming here are meant for this layer alone.
            editor.select([id]);
            // The last child is the name, so its left edge parts it from the mark. If it begins at
            // 40, a double click at 30 zooms and one at 60 renames.
            const { left = 0 } = currentTarget.lastElementChild?.getBoundingClientRect() ?? {};
            // On the mark.
            if (clientX < left) editor.zoomToSelection();
            else shell.showRenaming(true);
          })
        }
      >
        <LayerMark node={node} />
        <span>{shownName}</span>
      </button>
      <IconButton
        tabIndex={tabIndex}
        {...ofThis(translate('Скрыть / показать'))}
        aria-pressed={!visible}
        className={styles.state}
        onClick={() => shell.act(() => editor.toggleNodeVisibility(id))}
      >
        {visible ? <EyeIcon /> : <EyeSlashIcon />}
      </IconButton>
      <IconButton
        tabIndex={tabIndex}
        {...ofThis(translate('Заблокировать / разблокировать'))}
        aria-pressed={locked}
        className={styles.state}
        onClick={() => shell.act(() => editor.toggleNodeLock(id))}
      >
        {locked ? <LockSimpleIcon weight="fill" /> : <LockSimpleOpenIcon />}
      </IconButton>
    </div>
  );
}
