/*
 * Joins the command lists of the neighbouring modules, its own layer commands and one command for
 * each tool into a single table. The type of known ids is derived from that table, and the table
 * is also exported as a plain list, in which buttons and menu items look up a command by its id.
 * Nudging and opacity stay outside it, in a separate map from keys to actions on the editor.
 */
import type { Editor, EditorTool } from '#design/editor';
import { designTools, rareTools, takeTool } from '../shell/designTools';
import { arrangeCommands } from './arrangeCommands';
import { componentCommands } from './componentCommands';
import { canMove, type DesignCommand, hasSelection, layerObstacle, movableIds, placeObstacle } from './DesignCommand';
import { editCommands } from './editCommands';
import { booleanCommands, shapeCommands } from './shapeCommands';
import { structureCommands } from './structureCommands';
import { textCommands } from './textCommands';
import { hasLayers, viewCommands } from './viewCommands';

const layers = 'Слои и порядок';

/**
 * Positive x goes right and positive y goes down, by 1 with a plain arrow key and by 10 with
 * Shift.
 */
function nudge(x: number, y: number) {
  return (editor: Editor) => editor.nudgeSelected(x, y);
}

/**
 * Takes a fraction. The digits are counted from '1' at index 0, so '1' gives 0.1, '9' gives 0.9
 * and '0', the last at index 9, gives 1.
 */
function setOpacity(opacity: number) {
  return (editor: Editor) => editor.setOpacity(opacity);
}

/**
 * Makes an id such as 'tool-frame' from 'FRAME'. It sets no `isUsable`, so menus and buttons would
 * treat it as enabled.
 */
const toolCommand = (
  tool: EditorTool,
  words: Pick<DesignCommand, 'label' | 'keys' | 'keywords'>,
): DesignCommand & { id: `tool-${string}` } => ({
  id: `tool-${tool.toLowerCase()}`,
  category: 'Инструменты',
  ...words,
  run: (editor) => takeTool(editor, tool),
});

/**
 * `as const` keeps the ids literal for the type below, while `satisfies` checks the form of each
 * row. Ids have to be unique, since a lookup takes the first match.
 */
const table = [
  ...editCommands,
  ...structureCommands,
  {
    id: 'flip-h',
    label: 'Отразить по горизонтали',
    category: layers,
    keys: ['Shift+H'],
    keywords: 'flip horizontal mirror отразить',
    isUsable: canMove,
    obstacle: layerObstacle,
    // One movable layer is enough for `canMove`, so the ids are filtered again here: of three
    // selected layers with one locked, two are flipped.
    run: (editor) => editor.flipNodes(movableIds(editor), 'horizontal'),
  },
  {
    id: 'flip-v',
    label: 'Отразить по вертикали',
    category: layers,
    keys: ['Shift+V'],
    keywords: 'flip vertical mirror отразить',
    isUsable: canMove,
    obstacle: layerObstacle,
    run: (editor) => editor.flipNodes(movableIds(editor), 'vertical'),
  },
  {
    id: 'rename',
    label: 'Переименовать слои',
    category: layers,
    keys: ['F2'],
    keywords: 'rename name number переименовать имя номер',
    isUsable: hasSelection,
    run: (_editor, shell) => shell.showRenaming(true),
  },
  {
    id: 'enter-children',
    label: 'Войти внутрь фрейма / группы',
    category: layers,
    keys: ['Enter'],
    keywords: 'enter children text group войти внутрь',
    isUsable: hasSelection,
    run: (editor) => editor.enterSelectedLayers(),
  },
  {
    id: 'select-parent',
    label: 'Выделить родительский слой',
    category: layers,
    keys: ['Shift+Enter'],
    keywords: 'parent container up родитель',
    isUsable: hasSelection,
    run: (editor) => editor.selectParentLayers(),
  },
  {
    id: 'next-sibling',
    label: 'Следующий соседний слой',
    category: layers,
    keys: ['Tab'],
    keywords: 'next sibling tab следующий слой',
    run: (editor) => editor.selectAdjacentSibling(1),
  },
  {
    id: 'prev-sibling',
    label: 'Предыдущий соседний слой',
    category: layers,
    keys: ['Shift+Tab'],
    keywords: 'previous sibling shift+tab предыдущий слой',
    run: (editor) => editor.selectAdjacentSibling(-1),
  },
  {
    id: 'bring-forward',
    label: 'Выше',
    category: layers,
    keys: ['Mod+]', ']', 'Shift+]'],
    keywords: 'bring forward layer up выше',
    // Each of the four order commands asks about its own direction. Their obstacle is
    // `placeObstacle`, which doesn't name a lock as the reason, as `layerObstacle` would.
    isUsable: (editor) => editor.canReorderSelected('forward'),
    obstacle: placeObstacle,
    run: (editor) => editor.bringForward(),
  },
  {
    id: 'send-backward',
    label: 'Ниже',
    category: layers,
    keys: ['Mod+[', '[', 'Shift+['],
    keywords: 'send backward layer down ниже',
    isUsable: (editor) => editor.canReorderSelected('backward'),
    obstacle: placeObstacle,
    run: (editor) => editor.sendBackward(),
  },
  {
    id: 'bring-front',
    label: 'На передний план',
    category: layers,
    keys: ['Mod+Shift+]'],
    keywords: 'front top передний план',
    isUsable: (editor) => editor.canReorderSelected('front'),
    obstacle: placeObstacle,
    run: (editor) => editor.bringToFront(),
  },
  {
    id: 'send-back',
    label: 'На задний план',
    category: layers,
    keys: ['Mod+Shift+['],
    keywords: 'back bottom задний план',
    isUsable: (editor) => editor.canReorderSelected('back'),
    obstacle: placeObstacle,
    run: (editor) => editor.sendToBack(),
  },
  {
    id: 'toggle-vis',
    label: 'Скрыть / показать слой',
    category: layers,
    keys: ['Mod+Shift+H'],
    keywords: 'hide show visibility скрыть показать',
    isUsable: hasSelection,
    run: (editor) => editor.toggleVisibility(),
  },
  {
    id: 'toggle-lock',
    label: 'Заблокировать / разблокировать слой',
    category: layers,
    keys: ['Mod+Shift+L'],
    keywords: 'lock unlock блокировка',
    isUsable: hasSelection,
    // Needs just a selection: `canMove` is false when all the selected layers are locked, and they
    // couldn't be unlocked here.
    run: (editor) => editor.toggleLock(),
  },
  ...componentCommands,
  ...booleanCommands,
  ...shapeCommands,
  ...arrangeCommands,
  ...textCommands,
  ...[...designTools, ...rareTools].map(({ tool, label, shortcut, keywords = '' }) =>
    toolCommand(tool, {
      label,
      keys: [shortcut ?? [], tool === 'FRAME' ? 'A' : []].flat(),
      keywords: `tool ${tool.toLowerCase()} инструмент ${keywords}`,
    }),
  ),
  ...viewCommands,
  {
    id: 'animate',
    label: 'Анимировать',
    category: 'Вид',
    keywords: 'animate motion анимировать',
    isUsable: hasLayers,
    run: (_editor, shell) => shell.animate(),
  },
] as const satisfies readonly DesignCommand[];

/**
 * Tool commands add the pattern `tool-${string}` to this union, so a misspelt tool id still
 * compiles, whereas other ids are checked exactly.
 */
export type DesignCommandId = (typeof table)[number]['id'];

/**
 * The wider type lets callers read `keys`, `isUsable` or `obstacle` on any row, also on those that
 * leave them out.
 */
export const designCommands: readonly DesignCommand[] = table;

/** Keys that only mean something for selected layers, and of which the palette has one row each. */
export const layerKeys: Readonly<Record<string, (editor: Editor) => void>> = {
  arrowleft: nudge(-1, 0),
  arrowright: nudge(1, 0),
  arrowup: nudge(0, -1),
  arrowdown: nudge(0, 1),
  'shift+arrowleft': nudge(-10, 0),
  'shift+arrowright': nudge(10, 0),
  'shift+arrowup': nudge(0, -10),
  'shift+arrowdown': nudge(0, 10),
  ...Object.fromEntries(Array.from('1234567890', (digit, k) => [digit, setOpacity((k + 1) / 10)])),
};
