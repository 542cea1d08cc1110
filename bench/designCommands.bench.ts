/*
 * Measures five editing commands on designs that are built once, when the module loads, and reused
 * by the runs. Four entries are compared with a structuredClone of the main design's layers, the
 * move with the same move in a small design. Each run leaves a state from which the next can
 * start: a new value, a flipped visibility or a deletion taken back.
 */
import { createEditor, type Editor } from '#design/editor';
import { SceneGraph } from '#design/scene';
import { createLargeDocument, layerNamed } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import type { Comparison } from './Comparison';

await loadLayoutEngine();
const { graph } = createLargeDocument(10_000);
const editor = createEditor({ graph });
// Each of the two variants has 500 instances.
const buttons = createLargeDocument(19_000);
const buttonEditor = createEditor({ graph: buttons.graph });
const label = layerNamed(buttons.graph, buttons.variants[0], 'Label').id;
const smallEditor = createEditor({ graph: createLargeDocument(100).graph });
const nodes = [...graph.getAllNodes()];
const reference = { what: 'structuredClone of 10,000 layers', run: () => structuredClone(nodes) };
/**
 * Shared by the text change and the moves, so that each run writes a value no earlier run has
 * written.
 */
let count = 0;

const shapes = new SceneGraph();
const [shapesPage] = shapes.getPages();
for (let k = 0; k < 4000; k++) shapes.createNode('RECTANGLE', shapesPage.id, { x: k, width: 10, height: 10 });
const shapeEditor = createEditor({ graph: shapes });
shapeEditor.selectAll();

export default [
  {
    what: 'change a text of a component with 500 instances',
    run: () => buttonEditor.updateNodeWithUndo(label, { text: `Text ${++count}` }),
    reference,
    goal: 0.3,
  },
  {
    what: 'note what somebody does to a page of 10,000 layers',
    // The first call returns a function, which is called at once, with no edit between the two.
    run: () => editor.captureDocumentChange()(),
    reference,
    goal: 0.1,
  },
  {
    what: 'move a layer among 10,000, as one step of the history',
    run: () => moveLayer(editor),
    reference: { what: 'the same among 100', run: () => moveLayer(smallEditor) },
    goal: 2,
  },
  {
    what: 'hide 4,000 shapes, or show them',
    run: () => shapeEditor.toggleVisibility(),
    reference,
    goal: 0.5,
  },
  {
    what: 'delete everything, and take it back',
    run: () => {
      editor.selectAll();
      editor.deleteSelected();
      editor.undoAction();
    },
    reference,
    goal: 5,
  },
] satisfies Comparison[];

function moveLayer(editor: Editor): void {
  // Index 2 is the third layer, so the page needs at least three.
  editor.updateNodeWithUndo(editor.getChildren(editor.state.currentPageId)[2].id, { x: ++count });
}
