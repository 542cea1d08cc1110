/*
 * Rows for joining, flattening, outlining and masking selected layers. In each row isUsable only
 * reads the selection, and run calls one editor method that does the work. Joins, flattening and
 * outlining hand that method's result to tellRefusal, which turns a refusal into an error for the
 * user; the two mask rows report nothing. The checks build on each other: areShapes refuses
 * sections and component sets, areSeveralShapes asks for more than one layer on top of that, and
 * isAmongOthers covers a lone layer.
 */
import type { Editor } from '#design/editor';
import { hasStrokeInTree } from '#design/render';
import { areNeighbours, areSeveralNeighbours, type DesignCommand } from './DesignCommand';

type Operation = Parameters<Editor['booleanOperationSelected']>[0];

const category = 'Фигуры';

/** Nothing can be joined while no canvas shows the design. */
function tellRefusal({ renderer }: Editor, made: string | null): void {
  // Without a renderer a null result is expected, so it passes in silence; with one, null means
  // that the editor refused.
  if (made || !renderer) return;
  throw new Error('Картинки, эмодзи и заблокированные слои нельзя объединить в одну фигуру.');
}

/** Sections and sets of components stay what they are. */
function areShapes(editor: Editor): boolean {
  // One section among five rectangles is enough to refuse the whole selection. An empty selection
  // gives false here and is left to areNeighbours.
  const areWhole = editor.getSelectedNodes().some(({ type }) => type === 'SECTION' || type === 'COMPONENT_SET');
  return !areWhole && areNeighbours(editor);
}

const areSeveralShapes = (editor: Editor) => areShapes(editor) && areSeveralNeighbours(editor);

/** A single layer that masks what lies over it: in a frame or group, and not everything on the page. */
function isAmongOthers(editor: Editor): boolean {
  const [node, ...others] = editor.getSelectedNodes();
  // The parent stays undefined when nothing or more than one layer is selected, or when areShapes
  // refuses, so the next line needs just one test for all these cases.
  const parent = node && !others.length && areShapes(editor) ? editor.graph.parentOf(node) : undefined;
  // The last child lies on top, so as a mask it would have nothing over it. With childIds a, b, c,
  // the layers a and b pass and c does not.
  return parent !== undefined && parent.type !== 'CANVAS' && parent.childIds.at(-1) !== node.id;
}

/**
 * Called once per row while the list is built; the function it returns is what runs later, with
 * the operation already fixed.
 */
const join = (operation: Operation) => (editor: Editor) =>
  tellRefusal(editor, editor.booleanOperationSelected(operation));

/** What joins several shapes into one. */
export const booleanCommands = [
  {
    id: 'union',
    label: 'Объединение',
    category,
    keys: ['Alt+Shift+U'],
    keywords: 'boolean union unite объединить фигуры',
    isUsable: areSeveralShapes,
    run: join('UNION'),
  },
  {
    id: 'subtract',
    label: 'Вычитание',
    category,
    keys: ['Alt+Shift+S'],
    keywords: 'boolean subtract minus вычесть вырезать фигуры',
    isUsable: areSeveralShapes,
    run: join('SUBTRACT'),
  },
  {
    id: 'intersect',
    label: 'Пересечение',
    category,
    keys: ['Alt+Shift+I'],
    keywords: 'boolean intersect пересечь фигуры',
    isUsable: areSeveralShapes,
    run: join('INTERSECT'),
  },
  {
    id: 'exclude',
    label: 'Исключение',
    category,
    keys: ['Alt+Shift+E'],
    keywords: 'boolean exclude xor исключить фигуры',
    isUsable: areSeveralShapes,
    run: join('EXCLUDE'),
  },
] as const satisfies readonly DesignCommand[];

/** What makes other shapes of shapes. */
export const shapeCommands = [
  {
    id: 'flatten',
    label: 'Превратить в один контур',
    category,
    keys: ['Mod+E'],
    keywords: 'flatten vector merge path свести слить вектор кривые',
    isUsable: areShapes,
    run: (editor) => tellRefusal(editor, editor.flattenSelected()),
  },
  {
    id: 'outline-text',
    label: 'Превратить текст в контуры',
    category,
    keywords: 'outline text convert curves vector кривые вектор',
    // `every` is also true for an empty list, so the text test alone would not rule out an empty
    // selection.
    isUsable: (editor) =>
      areNeighbours(editor) && editor.graph.getNodes(editor.state.selectedIds).every(({ type }) => type === 'TEXT'),
    run: (editor) => tellRefusal(editor, editor.outlineTextSelected()),
  },
  {
    id: 'outline-stroke',
    label: 'Превратить обводку в контур',
    category,
    keys: ['Mod+Alt+O'],
    keywords: 'outline stroke expand vector кривые вектор линия',
    // Each selected layer has to pass: one without a stroke makes the row unusable for all.
    isUsable: (editor) =>
      areNeighbours(editor) &&
      editor.graph.getNodes(editor.state.selectedIds).every((node) => hasStrokeInTree(node, editor.graph)),
    run: (editor) => tellRefusal(editor, editor.outlineStrokeSelected()),
  },
  {
    id: 'use-as-mask',
    label: 'Сделать маской',
    category,
    keys: ['Mod+Alt+M'],
    keywords: 'mask clip crop маска обрезать',
    // Either several shapes go together, or a single layer has siblings above it to mask. The
    // first test keeps this row and remove-mask from being usable at the same time.
    isUsable: (editor) => !editor.hasMaskSelected() && (areSeveralShapes(editor) || isAmongOthers(editor)),
    run: (editor) => editor.useAsMask(),
  },
  {
    id: 'remove-mask',
    label: 'Снять маску',
    category,
    keywords: 'mask remove release маска убрать',
    isUsable: (editor) => editor.hasMaskSelected(),
    run: (editor) => editor.removeMask(),
  },
] as const satisfies readonly DesignCommand[];
