/*
 * Describes the general editing commands as data: an entry names its keys, may say through
 * isUsable whether it can run on the present state, and hands the work to one of the editor's
 * parts in run. Where several things can be selected at once, run picks one by a fixed order, so
 * isUsable has to cover each case that run can reach.
 */
import { canBringBack, canTakeBack } from '../document/undo/canTakeBack';
import { canEditKeys, canEditKeysOrLayer, canEditLayer, canEditLayers, hasLayers, isEditable } from './conditions';
import type { EditorCommand } from './EditorCommand';
import { selectAllLayers } from './selectAllLayers';

export const editingCommands: readonly EditorCommand[] = [
  {
    id: 'undo',
    label: 'Отменить действие',
    shortcut: 'Mod+Z',
    keywords: 'undo отмена',
    // A read-only editor refuses undo even when there is an edit to take back.
    isUsable: (state) => isEditable(state) && canTakeBack(state),
    run: ({ document }) => document.undoEdit(),
  },
  {
    id: 'redo',
    label: 'Повторить действие',
    shortcut: 'Mod+Shift+Z',
    alsoOn: ['Mod+Y'],
    keywords: 'redo повтор ctrl+y',
    isUsable: (state) => isEditable(state) && canBringBack(state),
    run: ({ document }) => document.redoEdit(),
  },
  {
    id: 'save',
    label: 'Сохранить',
    shortcut: 'Mod+S',
    worksDuring: ['typing'],
    keywords: 'save сохранить',
    run: ({ saving }) => saving.saveNow(),
  },
  {
    id: 'copy',
    label: 'Копировать',
    shortcut: 'Mod+C',
    keywords: 'copy копировать',
    isUsable: hasLayers,
    run: ({ clipboard }) => clipboard.runClipboardCommand('copy'),
  },
  {
    id: 'cut',
    label: 'Вырезать',
    shortcut: 'Mod+X',
    keywords: 'cut вырезать',
    isUsable: canEditLayer,
    run: ({ clipboard }) => clipboard.runClipboardCommand('cut'),
  },
  {
    id: 'paste',
    label: 'Вставить',
    shortcut: 'Mod+V',
    keywords: 'paste вставить',
    isUsable: isEditable,
    run: ({ clipboard }) => clipboard.runClipboardCommand('paste'),
  },
  {
    id: 'duplicate',
    label: 'Дублировать',
    shortcut: 'Mod+D',
    keywords: 'duplicate дублировать',
    isUsable: canEditKeysOrLayer,
    // Keys win over layers: with one key and its layer selected, the key is duplicated and the
    // layer isn't.
    run({ state, keys, layers }) {
      if (state.selectedKeys.length) keys.duplicateKeys(state.selectedKeys);
      else layers.duplicateSelectedLayer();
    },
  },
  {
    id: 'delete',
    label: 'Удалить',
    shortcut: 'Delete',
    alsoOn: ['Shift+Delete', 'Backspace', 'Shift+Backspace', 'Mod+Backspace'],
    keywords: 'delete remove удалить backspace',
    // Points of an unfinished path count on their own, without a selected layer or key.
    isUsable: (state) => state.penPoints.length > 0 || canEditKeys(state) || canEditLayers(state),
    // From the most particular to the most general: a drawn point, a selected point, selected
    // keys, then layers. With two keys and their layer selected, only the keys go; in another
    // order the press would take the whole layer.
    run({ state, keys, layers, canvas }) {
      if (state.penPoints.length) canvas.takeBackPoint();
      else if (state.selectedPointIndex !== null) canvas.deleteSelectedPoint();
      else if (state.selectedKeys.length) keys.deleteKeys(state.selectedKeys);
      else layers.deleteSelectedLayers();
    },
  },
  {
    id: 'select-all',
    label: 'Выбрать все',
    shortcut: 'Mod+A',
    keywords: 'select all выбрать',
    run: selectAllLayers,
  },
];
