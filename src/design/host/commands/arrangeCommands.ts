/*
 * Lists the commands that align, distribute and rotate layers. Aligning shares one check,
 * `canAlign`, and one factory for its actions, while distributing and rotating work out the
 * movable ids anew for both the check and the run, so that locked layers and those placed by a
 * component are left out each time.
 */
import type { Editor } from '#design/editor';
import { type DesignCommand, movable, movableIds } from './DesignCommand';

const category = 'Выравнивание';

/** Several layers along each other, or one in its frame; an auto layout says itself where its layers lie. */
export function canAlign(editor: Editor): boolean {
  // Locked layers and those placed by a component don't count: two selected layers, one of them
  // locked, are judged as a single one.
  const free = movable(editor);
  const around = free.map((node) => ({ node, parent: editor.graph.parentOf(node) }));
  // A single layer needs a parent other than the canvas; two or more can also align on the canvas
  // itself. Then each one must have a parent without auto layout or be positioned absolutely, so
  // one layer in the flow of an auto layout rules out the whole selection. With nothing movable
  // the first half is already false, and the `every`, true for an empty list, doesn't matter.
  return (
    (free.length > 1 || around.some(({ parent }) => parent && parent.type !== 'CANVAS')) &&
    around.every(({ node, parent }) => parent?.layoutMode === 'NONE' || node.layoutPositioning === 'ABSOLUTE')
  );
}

/**
 * Keeps the axis and the side for later and returns the `run` of a command. Unlike the commands
 * below it passes no ids to the editor.
 */
const align =
  (...place: Parameters<Editor['alignToParent']>) =>
  (editor: Editor) =>
    editor.alignToParent(...place);

/** Where layers lie to each other, and how they are turned. */
export const arrangeCommands = [
  {
    id: 'align-left',
    label: 'По левому краю',
    category,
    keys: ['Alt+A'],
    keywords: 'align left выровнять влево',
    isUsable: canAlign,
    run: align('horizontal', 'min'),
  },
  {
    id: 'align-center',
    label: 'По центру X',
    category,
    keys: ['Alt+H'],
    keywords: 'align center horizontal выровнять середина',
    isUsable: canAlign,
    run: align('horizontal', 'center'),
  },
  {
    id: 'align-right',
    label: 'По правому краю',
    category,
    keys: ['Alt+D'],
    keywords: 'align right выровнять вправо',
    isUsable: canAlign,
    run: align('horizontal', 'max'),
  },
  {
    id: 'align-top',
    label: 'По верхнему краю',
    category,
    keys: ['Alt+W'],
    keywords: 'align top выровнять вверх',
    isUsable: canAlign,
    run: align('vertical', 'min'),
  },
  {
    id: 'align-middle',
    label: 'По центру Y',
    category,
    keys: ['Alt+V'],
    keywords: 'align middle vertical выровнять середина',
    isUsable: canAlign,
    run: align('vertical', 'center'),
  },
  {
    id: 'align-bottom',
    label: 'По нижнему краю',
    category,
    keys: ['Alt+S'],
    keywords: 'align bottom выровнять вниз',
    isUsable: canAlign,
    run: align('vertical', 'max'),
  },
  {
    id: 'distribute-h',
    label: 'Распределить по горизонтали',
    category,
    keywords: 'distribute horizontal spacing gap промежутки',
    isUsable: (editor) => editor.canDistributeNodes(movableIds(editor)),
    run: (editor) => editor.distributeNodes(movableIds(editor), 'horizontal'),
  },
  {
    id: 'distribute-v',
    label: 'Распределить по вертикали',
    category,
    keywords: 'distribute vertical spacing gap промежутки',
    isUsable: (editor) => editor.canDistributeNodes(movableIds(editor)),
    run: (editor) => editor.distributeNodes(movableIds(editor), 'vertical'),
  },
  {
    id: 'rotate',
    label: 'Повернуть на 90°',
    category,
    keywords: 'rotate turn 90 поворот',
    isUsable: (editor) => movableIds(editor).length > 0,
    run: (editor) => editor.rotateNodes(movableIds(editor), 90),
  },
] as const satisfies readonly DesignCommand[];
