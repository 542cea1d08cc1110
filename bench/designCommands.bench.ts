import { createEditor } from '#design/editor';
import { createLargeDocument, layerNamed } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import type { Comparison } from './Comparison';

await loadLayoutEngine();
const { graph, pageId, variants } = createLargeDocument(10_000);
const editor = createEditor({ graph });
const label = layerNamed(graph, variants[0], 'Label').id;
const nodes = [...graph.getAllNodes()];
const reference = { what: 'structuredClone of these layers', run: () => structuredClone(nodes) };
let count = 0;

export default [
  {
    what: 'change a text of a component in 10,000 layers, with all its instances',
    run: () => editor.updateNodeWithUndo(label, { text: `Text ${++count}` }),
    reference,
    goal: 1,
  },
  {
    what: 'note what somebody does to a page of 10,000 layers',
    run: () => editor.captureDocumentChange()(),
    reference,
    goal: 0.1,
  },
  {
    what: 'move a layer among 10,000, as one step of the history',
    run: () => editor.updateNodeWithUndo(graph.getChildren(pageId)[2].id, { x: ++count }),
    reference,
    goal: 0.1,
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
