import type { Editor, EditorTool } from '#design/editor';
import type { DesignShell } from '../shell/createDesignShell';
import { designTools } from '../shell/designTools';

/** Something that can be done in the design editor. The palette, the menu at the pointer and the keys all read it here. */
export interface DesignCommand {
  readonly id: string;
  readonly label: string;
  readonly category: string;
  /** The first one is shown. */
  readonly keys?: readonly string[];
  readonly keywords: string;
  isUsable?(editor: Editor, shell: DesignShell): boolean;
  run(editor: Editor, shell: DesignShell): unknown;
}

const [edit, layers, tools, view] = ['Правка', 'Слои и порядок', 'Инструменты', 'Вид'];

type Usable = NonNullable<DesignCommand['isUsable']>;
const hasSelection: Usable = ({ state }) => state.selectedIds.size > 0;
const hasSeveral: Usable = ({ state }) => state.selectedIds.size > 1;

function unlocked({ graph, state }: Editor): string[] {
  return [...state.selectedIds].filter((id) => graph.getNode(id)?.locked === false);
}

function nudge(x: number, y: number) {
  return (editor: Editor) => editor.nudgeSelected(x, y);
}

const toolCommand = (
  tool: EditorTool,
  words: Pick<DesignCommand, 'label' | 'keys' | 'keywords'>,
): DesignCommand & { id: `tool-${string}` } => ({
  id: `tool-${tool.toLowerCase()}`,
  category: tools,
  ...words,
  run: (editor) => editor.setTool(tool),
});

const table = [
  {
    id: 'undo',
    label: 'Отменить действие',
    category: edit,
    keys: ['Mod+Z'],
    keywords: 'undo back отмена',
    // Layers that the arrow keys still move become a step when it's taken back.
    isUsable: ({ undo }) => undo.canUndo || undo.settlers.size > 0,
    run: (editor) => editor.undoAction(),
  },
  {
    id: 'redo',
    label: 'Повторить действие',
    category: edit,
    keys: ['Mod+Shift+Z', 'Mod+Y'],
    keywords: 'redo repeat повтор ctrl+y',
    isUsable: ({ undo }) => undo.canRedo,
    run: (editor) => editor.redoAction(),
  },
  {
    id: 'save',
    label: 'Сохранить',
    category: edit,
    keys: ['Mod+S'],
    keywords: 'save flush сохранить',
    run: (_editor, shell) => shell.save(),
  },
  {
    id: 'copy',
    label: 'Копировать',
    category: edit,
    keys: ['Mod+C'],
    keywords: 'copy копировать',
    isUsable: hasSelection,
    run: (_editor, shell) => shell.copy(false),
  },
  {
    id: 'cut',
    label: 'Вырезать',
    category: edit,
    keys: ['Mod+X'],
    keywords: 'cut вырезать',
    isUsable: hasSelection,
    run: (_editor, shell) => shell.copy(true),
  },
  {
    id: 'paste',
    label: 'Вставить',
    category: edit,
    keys: ['Mod+V'],
    keywords: 'paste вставить',
    run: (_editor, shell) => shell.paste(),
  },
  {
    id: 'duplicate',
    label: 'Дублировать',
    category: edit,
    keys: ['Mod+D'],
    keywords: 'duplicate clone дублировать',
    isUsable: hasSelection,
    run: (editor) => editor.duplicateSelected(),
  },
  {
    id: 'select-all',
    label: 'Выбрать все',
    category: edit,
    keys: ['Mod+A'],
    keywords: 'select all выбрать все',
    run: (editor) => {
      const page = editor.getChildren(editor.state.currentPageId);
      editor.select(page.filter(({ visible, locked }) => visible && !locked).map(({ id }) => id));
    },
  },
  {
    id: 'delete',
    label: 'Удалить',
    category: edit,
    keys: ['Delete', 'Backspace'],
    keywords: 'delete remove удалить backspace',
    isUsable: hasSelection,
    run: (editor) => editor.deleteSelected(),
  },
  {
    id: 'group',
    label: 'Группировать',
    category: layers,
    keys: ['Mod+G'],
    keywords: 'group группа',
    isUsable: hasSeveral,
    run: (editor) => editor.groupSelected(),
  },
  {
    id: 'ungroup',
    label: 'Разгруппировать',
    category: layers,
    keys: ['Mod+Shift+G'],
    keywords: 'ungroup unframe разгруппировать',
    isUsable: (editor) => editor.canUnframeSelection(),
    run: (editor) => editor.unframeSelection(),
  },
  {
    id: 'frame-selection',
    label: 'Обернуть во фрейм',
    category: layers,
    keys: ['Mod+Alt+G'],
    keywords: 'frame wrap фрейм',
    isUsable: hasSelection,
    run: (editor) => editor.frameSelection(),
  },
  {
    id: 'autolayout',
    label: 'Обернуть в автолейаут',
    category: layers,
    keys: ['Shift+A'],
    keywords: 'auto layout stack автолейаут',
    isUsable: hasSelection,
    run: (editor) => editor.wrapInAutoLayout(),
  },
  {
    id: 'component',
    label: 'Создать компонент',
    category: layers,
    keys: ['Mod+Alt+K'],
    keywords: 'component компонент',
    isUsable: hasSelection,
    run: (editor) => editor.createComponentFromSelection(),
  },
  {
    id: 'flip-h',
    label: 'Отразить по горизонтали',
    category: layers,
    keys: ['Shift+H'],
    keywords: 'flip horizontal mirror отразить',
    isUsable: hasSelection,
    run: (editor) => editor.flipNodes(unlocked(editor), 'horizontal'),
  },
  {
    id: 'flip-v',
    label: 'Отразить по вертикали',
    category: layers,
    keys: ['Shift+V'],
    keywords: 'flip vertical mirror отразить',
    isUsable: hasSelection,
    run: (editor) => editor.flipNodes(unlocked(editor), 'vertical'),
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
    isUsable: hasSelection,
    run: (editor) => editor.bringForward(),
  },
  {
    id: 'send-backward',
    label: 'Ниже',
    category: layers,
    keys: ['Mod+[', '[', 'Shift+['],
    keywords: 'send backward layer down ниже',
    isUsable: hasSelection,
    run: (editor) => editor.sendBackward(),
  },
  {
    id: 'bring-front',
    label: 'На передний план',
    category: layers,
    keys: ['Mod+Shift+]'],
    keywords: 'front top передний план',
    isUsable: hasSelection,
    run: (editor) => editor.bringToFront(),
  },
  {
    id: 'send-back',
    label: 'На задний план',
    category: layers,
    keys: ['Mod+Shift+['],
    keywords: 'back bottom задний план',
    isUsable: hasSelection,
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
    run: (editor) => editor.toggleLock(),
  },
  ...designTools.map(({ tool, label, shortcut }) =>
    toolCommand(tool, {
      label,
      keys: [shortcut ?? [], tool === 'FRAME' ? 'A' : []].flat(),
      keywords: `tool ${tool.toLowerCase()} инструмент`,
    }),
  ),
  toolCommand('SECTION', { label: 'Секция', keys: ['Shift+S'], keywords: 'section tool секция' }),
  toolCommand('PENCIL', { label: 'Карандаш', keys: ['Shift+P'], keywords: 'pencil draw tool карандаш' }),
  {
    id: 'toggle-rulers',
    label: 'Показать / скрыть линейки',
    category: view,
    keys: ['Shift+R'],
    keywords: 'rulers guides линейки',
    run: ({ store, state, requestRepaint }) => {
      store.setState({ showRulers: !state.showRulers });
      requestRepaint();
    },
  },
  {
    id: 'zoom-fit',
    label: 'Показать всё содержимое',
    category: view,
    keys: ['Shift+1'],
    keywords: 'zoom fit all вместить',
    run: (editor) => editor.zoomToFit(),
  },
  {
    id: 'zoom-selection',
    label: 'Перейти к выделенному',
    category: view,
    keys: ['Shift+2'],
    keywords: 'zoom selection выделенное',
    isUsable: hasSelection,
    run: (editor) => editor.zoomToSelection(),
  },
  {
    id: 'zoom-100',
    label: 'Масштаб 100%',
    category: view,
    keys: ['Mod+0', 'Shift+0'],
    keywords: 'zoom 100 reset масштаб shift+0',
    run: (editor) => editor.zoomToLevel(1),
  },
  {
    id: 'zoom-in',
    label: 'Приблизить холст',
    category: view,
    keys: ['Mod+=', 'Mod+Shift+=', 'Mod++', 'Mod+Shift++'],
    keywords: 'zoom in plus приблизить',
    run: (editor) => editor.zoomToLevel(editor.state.zoom * 1.25),
  },
  {
    id: 'zoom-out',
    label: 'Отдалить холст',
    category: view,
    keys: ['Mod+-', 'Mod+Shift+-'],
    keywords: 'zoom out minus отдалить',
    run: (editor) => editor.zoomToLevel(editor.state.zoom / 1.25),
  },
  {
    id: 'clear-selection',
    label: 'Снять выделение',
    category: view,
    keys: ['Escape'],
    keywords: 'deselect clear selection снять',
    isUsable: hasSelection,
    run: (editor) => editor.clearSelection(),
  },
  {
    id: 'animate',
    label: 'Анимировать',
    category: view,
    keywords: 'animate motion анимировать',
    isUsable: (editor) => editor.getChildren(editor.state.currentPageId).length > 0,
    run: (_editor, shell) => shell.animate(),
  },
] as const satisfies readonly DesignCommand[];

export type DesignCommandId = (typeof table)[number]['id'];

export const designCommands: readonly DesignCommand[] = table;

/** The arrow keys, which the palette has as one row. */
export const nudges: Readonly<Record<string, (editor: Editor) => void>> = {
  arrowleft: nudge(-1, 0),
  arrowright: nudge(1, 0),
  arrowup: nudge(0, -1),
  arrowdown: nudge(0, 1),
  'shift+arrowleft': nudge(-10, 0),
  'shift+arrowright': nudge(10, 0),
  'shift+arrowup': nudge(0, -10),
  'shift+arrowdown': nudge(0, 10),
};
