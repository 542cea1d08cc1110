/*
 * Checks that a change followed by its reverse leaves the page as it was, and that undoing does so
 * too. Each case names an entry of `layers` and a series of steps, which are functions that take
 * the editor and act on its selection. The test builds the layer with its children, takes a
 * snapshot, runs the steps in order and compares; then it undoes until nothing is left and
 * compares again. The layout engine has to be loaded before the first case.
 */
import { beforeAll, expect, test } from 'vitest';
import { createEditor, type Editor } from '#design/editor';
import { type DesignNode, SceneGraph, type Size } from '#design/scene';
import { solid, stroke, triangle } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { designCommands } from '../commands/designCommands';
import type { DesignShell } from '../shell/createDesignShell';
import { placeInFrame } from './placeInFrame';
import { resizedLayers } from './resizedLayers';

beforeAll(loadLayoutEngine);

const fixed = { primaryAxisSizing: 'FIXED', counterAxisSizing: 'FIXED' } as const;
const box = { width: 40, height: 30, fills: [solid(1, 0, 0)], strokes: [stroke(3)] };
/**
 * The first entry is the layer itself and must have a type. The others are its children, which the
 * test creates as rectangles.
 */
type Layer = readonly [Partial<DesignNode> & { type: DesignNode['type'] }, ...Partial<DesignNode>[]];

/** Layers, some with what they hold. */
const layers = {
  rectangle: [{ type: 'RECTANGLE', ...box }],
  line: [{ type: 'LINE', width: 80, height: 0, strokes: [stroke(4)] }],
  vector: [{ type: 'VECTOR', width: 40, height: 40, vectorNetwork: triangle, strokes: [stroke(2)] }],
  turned: [{ type: 'RECTANGLE', ...box, rotation: 30 }],
  bars: [{ type: 'GROUP', width: 85, height: 30 }, ...[0, 15, 30, 45].map((x) => ({ ...box, x }))],
  frame: [
    { type: 'FRAME', width: 200, height: 100 },
    ...(['MIN', 'MAX', 'CENTER', 'STRETCH'] as const).map((horizontalConstraint, k) => ({
      ...box,
      x: 10.5 + k,
      horizontalConstraint,
    })),
  ],
  column: [
    { type: 'FRAME', width: 300, height: 200, layoutMode: 'VERTICAL', ...fixed },
    { ...box, layoutAlignSelf: 'STRETCH' },
    { ...box, layoutGrow: 1 },
  ],
} as const satisfies Record<string, Layer>;

const noShell = {} as DesignShell; // none of these commands needs one
const selected = (editor: Editor) => editor.getSelectedNodes();
const command = (id: string) => (editor: Editor) => designCommands.find((each) => each.id === id)?.run(editor, noShell);
/**
 * Selection and graph are read when the step runs, so each resize starts from the result of the
 * one before.
 */
const size = (side: keyof Size, length: number) => (editor: Editor) =>
  editor.recordStep('Resize', () => {
    for (const [id, changes] of resizedLayers(editor.graph, selected(editor))([side, length]))
      editor.updateNodeWithUndo(id, changes);
  });
const inLine = (direction: 'HORIZONTAL' | 'VERTICAL') => (editor: Editor) =>
  editor.arrangeInLine(editor.state.selectedIds, direction);
/**
 * The test puts its layer at x 20, so `place(77)` followed by `place(20)` brings the group back.
 */
const place = (x: number) => (editor: Editor) => {
  const [node] = selected(editor);
  editor.updateNodeWithUndo(node.id, placeInFrame(editor.graph, node).toOwn({ x }));
};

// The frame grows pixel by pixel, with children that begin at 10.5, 11.5 and so on, so that
// rounding in the steps between would add up and show.
test.each<[string, keyof typeof layers, ...((editor: Editor) => unknown)[]]>([
  ['wider', 'rectangle', size('width', 97), size('width', 40)],
  ['wider', 'line', size('width', 200), size('width', 80)],
  ['wider and higher', 'vector', size('width', 90), size('height', 7), size('width', 40), size('height', 40)],
  ['wider', 'turned', size('width', 97), size('width', 40)],
  ['hardly as wide as a pixel', 'bars', size('width', 1), size('width', 85)],
  ['wider, pixel by pixel', 'frame', ...[201, 202, 203, 200].map((width) => size('width', width))],
  ['a row', 'column', inLine('HORIZONTAL'), inLine('VERTICAL')],
  ['in a group and moved there', 'bars', command('group'), place(77), place(20), command('ungroup')],
  ['mirrored', 'turned', command('flip-h'), command('flip-h')],
])('what becomes %s and then what it was is the same again: %s', (_, name, ...steps) => {
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  const [{ type, ...fields }, ...children]: Layer = layers[name];
  const { id } = graph.createNode(type, pageId, { x: 20, y: 20, ...fields });
  for (const child of children) graph.createNode('RECTANGLE', id, child);
  const editor = createEditor({ graph });
  // Both calls come before the snapshot. The sizes and positions above are written by hand, and
  // what the editor makes of them is the state to return to.
  editor.fitEnclosingGroups([id]);
  editor.runLayoutForNode(id);
  // Numbers are rounded to fiftieths, so tiny drift doesn't count: 10.504 becomes 525.2, then 525,
  // then 10.5. The order of the layers counts, as arrays are compared.
  const shown = () =>
    graph.flattenTree(pageId).map(({ node }) => ({
      ...Object.fromEntries(keptFields.map((field) => [field, node[field]])),
      ...Object.fromEntries(
        (['x', 'y', 'width', 'height', 'rotation'] as const).map((field) => [field, Math.round(node[field] * 50) / 50]),
      ),
    }));
  const before = shown();
  editor.select([id]);
  for (const step of steps) step(editor);
  expect(shown()).toEqual(before);
  while (editor.undo.canUndo) editor.undoAction();
  expect(shown()).toEqual(before);
});

/**
 * Declared below its use, which works because the test's callback runs only once the module has
 * loaded.
 */
const keptFields = [
  'type',
  'parentId',
  'strokes',
  'flipX',
  'layoutMode',
  'primaryAxisSizing',
  'counterAxisSizing',
  'layoutGrow',
  'layoutAlignSelf',
] as const;
