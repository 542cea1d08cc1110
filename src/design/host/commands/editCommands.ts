/*
 * Holds the editing commands as plain data: steps back and forth, the clipboard, duplicating,
 * deleting and choosing layers in bulk. For each entry, `isUsable` is asked with the editor as it
 * is at that moment, `obstacle` can give the reason for a no, and `run` then acts on the editor
 * or, for saving and the clipboard, through the shell. An entry without `isUsable` counts as
 * usable. Nothing is remembered between calls, so the layers to choose are worked out anew from
 * the current selection and page.
 */
import { canBringBackVertex, redoNext, undoLast } from '#design/canvas';
import type { Editor } from '#design/editor';
import { canDuplicate, canMove, type DesignCommand, hasSelection, layerObstacle, placeObstacle } from './DesignCommand';

const category = 'Правка';

/** The layers of a page, frame or group that a press could select. */
function reachable(editor: Editor, parentId = editor.state.currentPageId): string[] {
  // Direct children only, so a chosen frame stands for what it holds. The default `parentId` is
  // read at each call, and so follows a switch of pages.
  const layers = editor.getChildren(parentId);
  return layers.filter(({ visible, locked }) => visible && !locked).map(({ id }) => id);
}

/** What lies beside the selected layers, and holds none of them. */
function others(editor: Editor): string[] {
  const { graph, state } = editor;
  const nodes = graph.getNodes(state.selectedIds);
  // Starts with the selection and gains every ancestor. With a dot in a group and a photo beside
  // that group chosen, the group is a sibling of the photo but holds the dot; without this it
  // would be chosen as well.
  const kept = new Set(state.selectedIds);
  for (const node of nodes)
    for (let around = graph.parentOf(node); around; around = graph.parentOf(around)) kept.add(around.id);
  // A set, so that two chosen siblings don't list their parent's children twice. Nodes without a
  // parent add nothing.
  const parentIds = new Set(nodes.flatMap(({ parentId }) => parentId ?? []));
  return [...parentIds].flatMap((id) => reachable(editor, id)).filter((id) => !kept.has(id));
}

/** Steps back and forth, the clipboard, and what all layers are chosen by. */
export const editCommands = [
  {
    id: 'undo',
    label: 'Отменить действие',
    category,
    keys: ['Mod+Z'],
    keywords: 'undo back отмена',
    // Layers that the arrow keys still move become a step when it's taken back.
    isUsable: ({ undo, state }) => undo.canUndo || undo.settlers.size > 0 || state.penState !== null,
    run: undoLast,
  },
  {
    id: 'redo',
    label: 'Повторить действие',
    category,
    keys: ['Mod+Shift+Z', 'Mod+Y'],
    keywords: 'redo repeat повтор ctrl+y',
    // Redo has two sources, so an empty redo stack alone doesn't switch it off.
    isUsable: (editor) => editor.undo.canRedo || canBringBackVertex(editor),
    run: redoNext,
  },
  {
    id: 'save',
    label: 'Сохранить',
    category,
    keys: ['Mod+S'],
    keywords: 'save flush сохранить',
    run: (_editor, shell) => shell.save(),
  },
  {
    id: 'copy',
    label: 'Копировать',
    category,
    keys: ['Mod+C'],
    keywords: 'copy копировать',
    isUsable: hasSelection,
    run: (_editor, shell) => shell.copy(false),
  },
  {
    id: 'cut',
    label: 'Вырезать',
    category,
    keys: ['Mod+X'],
    keywords: 'cut вырезать',
    isUsable: canMove,
    obstacle: layerObstacle,
    run: (_editor, shell) => shell.copy(true),
  },
  {
    id: 'paste',
    label: 'Вставить',
    category,
    keys: ['Mod+V'],
    keywords: 'paste вставить',
    // Mod+V doesn't come here: `pressDesignKey` lets that key pass, and `pasteByKey` answers the
    // paste event that follows. This serves the palette.
    run: (_editor, shell) => shell.paste(),
  },
  {
    id: 'paste-replace',
    label: 'Вставить вместо выделенного',
    category,
    keys: ['Mod+Shift+V'],
    keywords: 'paste replace заменить',
    isUsable: hasSelection,
    // Unlike plain pasting, this runs from its key press, whose default is prevented.
    run: (_editor, shell) => shell.paste({ replaceSelection: true }),
  },
  {
    id: 'copy-svg',
    label: 'Копировать как SVG',
    category,
    keywords: 'copy svg vector вектор',
    isUsable: hasSelection,
    run: (_editor, shell) => shell.copyAs('SVG'),
  },
  {
    id: 'copy-png',
    label: 'Копировать как PNG',
    category,
    keywords: 'copy png image picture картинка',
    isUsable: hasSelection,
    run: (_editor, shell) => shell.copyAs('PNG'),
  },
  {
    id: 'copy-code',
    label: 'Копировать как код',
    category,
    keywords: 'copy code jsx react разработка',
    isUsable: hasSelection,
    run: (_editor, shell) => shell.copyAs('JSX'),
  },
  {
    id: 'duplicate',
    label: 'Дублировать',
    category,
    keys: ['Mod+D'],
    keywords: 'duplicate clone дублировать',
    isUsable: canDuplicate,
    obstacle: placeObstacle,
    run: (editor) => editor.duplicateSelected(),
  },
  {
    id: 'select-all',
    label: 'Выбрать все',
    category,
    keys: ['Mod+A'],
    keywords: 'select all выбрать все',
    run: (editor) => editor.select(reachable(editor)),
  },
  {
    id: 'select-inverse',
    label: 'Выделить остальные',
    category,
    keys: ['Mod+Shift+A'],
    keywords: 'select inverse invert инвертировать выделение',
    isUsable: (editor) => others(editor).length > 0,
    // Replaces the selection. Of photo, group and title, choosing the photo gives group and title,
    // and a second run gives the photo again.
    run: (editor) => editor.select(others(editor)),
  },
  {
    id: 'delete',
    label: 'Удалить',
    category,
    keys: ['Delete', 'Backspace'],
    keywords: 'delete remove удалить backspace',
    isUsable: canMove,
    obstacle: layerObstacle,
    run: (editor) => editor.deleteSelected(),
  },
] as const satisfies readonly DesignCommand[];
