/*
 * Rows that group, wrap, unwrap and convert layers. Besides isUsable, the first five may carry an
 * obstacle, a function that gives the reason why the row can't be used, or undefined; the two have
 * to agree, so a change to one condition usually needs the other. The three conversion rows get
 * both isUsable and run from toType, and autolayout chooses in addAutoLayout between changing a
 * frame in place and wrapping the selection.
 */
import { type Editor, isColumn } from '#design/editor';
import type { DesignNode } from '#design/scene';
import { areNeighbours, areSeveralNeighbours, type DesignCommand, placeObstacle } from './DesignCommand';

const category = 'Слои и порядок';

/**
 * Taken from the editor's own signature, so a row can't ask for a type that convertLayerType
 * doesn't accept.
 */
type ContainerType = Parameters<Editor['convertLayerType']>[1];

/** For one layer that holds others and is of another type. */
const toType = (type: ContainerType) => ({
  isUsable(editor: Editor): boolean {
    const [node, ...others] = editor.getSelectedNodes();
    // With nothing selected node is undefined and all three comparisons are false, so a true value
    // also proves that there is a node to read below.
    const isContainer = node?.type === 'FRAME' || node?.type === 'GROUP' || node?.type === 'SECTION';
    const canChange = isContainer && !others.length && areNeighbours(editor);
    // A selected group offers to-frame when the editor allows it, but not to-group, which would
    // change nothing.
    return canChange && node.type !== type && editor.allowedLayerTypes(node).includes(type);
  },
  run(editor: Editor): void {
    for (const id of editor.state.selectedIds) editor.convertLayerType(id, type);
  },
});

/**
 * getSelectedNodes is called apart from its editor here, so it must work without `this`.
 */
function isInAutoLayout({ graph, getSelectedNodes }: Editor): boolean {
  const isHolder = ({ type }: DesignNode) => type === 'FRAME' || type === 'GROUP';
  const lines = ({ layoutMode }: DesignNode) => layoutMode !== 'NONE';
  // The search starts at the parent, so a frame's own auto layout doesn't count, only one that it
  // lies in. Layers other than frames and groups are passed over.
  return getSelectedNodes().some((node) => isHolder(node) && node.parentId && graph.closest(node.parentId, lines));
}

/** One frame that doesn't lay out yet what it holds begins to. Other layers get a frame around them that does. */
function addAutoLayout(editor: Editor): void {
  const [node, ...others] = editor.getSelectedNodes();
  // A frame that already has a layout is not plain, so the command wraps it in another one instead
  // of rearranging it.
  const isPlainFrame = (node?.type === 'FRAME' || node?.type === 'COMPONENT') && node.layoutMode === 'NONE';
  if (!isPlainFrame || others.length) editor.wrapInAutoLayout();
  else {
    // Hidden layers and masks have no say in the direction: only what is seen decides between a
    // column and a row.
    const children = editor.getChildren(node.id).filter(({ visible, isMask }) => visible && !isMask);
    editor.arrangeInLine([node.id], isColumn(editor.graph, children, node.id) ? 'VERTICAL' : 'HORIZONTAL');
  }
}

/** What puts layers into others and takes them out. */
export const structureCommands = [
  {
    id: 'group',
    label: 'Группировать',
    category,
    keys: ['Mod+G'],
    keywords: 'group группа',
    isUsable: areSeveralNeighbours,
    obstacle: placeObstacle,
    run: (editor) => editor.groupSelected(),
  },
  {
    id: 'ungroup',
    label: 'Разгруппировать',
    category,
    keys: ['Mod+Shift+G'],
    keywords: 'ungroup unframe разгруппировать',
    isUsable: (editor) => editor.canUnframeSelection(),
    // The general obstacle goes first; auto layout is named only when there is no other.
    obstacle: (editor) => placeObstacle(editor) ?? (isInAutoLayout(editor) ? 'в автолейауте' : undefined),
    run: (editor) => editor.unframeSelection(),
  },
  {
    id: 'frame-selection',
    label: 'Обернуть во фрейм',
    category,
    keys: ['Mod+Alt+G'],
    keywords: 'frame wrap фрейм',
    isUsable: areNeighbours,
    obstacle: placeObstacle,
    run: (editor) => editor.frameSelection(),
  },
  {
    id: 'autolayout',
    label: 'Обернуть в автолейаут',
    category,
    keys: ['Shift+A'],
    keywords: 'auto layout stack автолейаут',
    isUsable: areNeighbours,
    obstacle: placeObstacle,
    run: addAutoLayout,
  },
  {
    id: 'component',
    label: 'Создать компонент',
    category,
    keys: ['Mod+Alt+K'],
    keywords: 'component компонент',
    isUsable: (editor) => areNeighbours(editor) && editor.canCreateComponent(),
    // The second reason is given only when areNeighbours holds, so a selection that fails for its
    // place isn't blamed on a component around it.
    obstacle: (editor) =>
      placeObstacle(editor) ??
      (areNeighbours(editor) && !editor.canCreateComponent() ? 'компонент не может лежать в другом' : undefined),
    run: (editor) => editor.createComponentFromSelection(),
  },
  {
    id: 'to-frame',
    label: 'Превратить во фрейм',
    category,
    keywords: 'convert frame type тип',
    ...toType('FRAME'),
  },
  {
    id: 'to-group',
    label: 'Превратить в группу',
    category,
    keywords: 'convert group type тип',
    ...toType('GROUP'),
  },
  {
    id: 'to-section',
    label: 'Превратить в секцию',
    category,
    keywords: 'convert section type тип',
    ...toType('SECTION'),
  },
] as const satisfies readonly DesignCommand[];
