/*
 * Measures the longest pause while a design is serialized together with its exported text shaping.
 * A large and a small design are made once, after the fonts are loaded, and all runs work on these
 * two. A move therefore starts from where the last run left the layer.
 */
import { serializeDesign } from '#design/formats';
import { exportTextShaping } from '#design/render';
import type { SceneGraph } from '#design/scene';
import { createLargeDocument } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import type { Comparison } from './Comparison';
import { longestPause } from './longestPause';

loadTestFonts(await loadDrawingLibrary());
const large = createDesign(6_000);
const small = createDesign(60);

export default [
  {
    what: 'save a design of 10,000 layers: its longest pause',
    run: () => save(large.graph),
    time: longestPause,
    reference: { what: 'copy the design once', run: () => structuredClone(large.graph.nodes) },
    goal: 2,
  },
  {
    what: 'move a layer and save 10,000: the longest pause',
    run: () => moveAndSave(large),
    time: longestPause,
    reference: { what: 'the same with 100 layers', run: () => moveAndSave(small), time: longestPause },
    goal: 20,
  },
] satisfies Comparison[];

/**
 * Adds half as many texts as the size that it passes on: 3,000 for 6,000 and 30 for 60.
 */
function createDesign(size: number) {
  const { graph, pageId } = createLargeDocument(size);
  for (let k = 0; k < size / 2; k++)
    graph.createNode('TEXT', pageId, { text: `Every third layer is a text, as number ${k} is` });
  // The layer to move is the page's third child, so the page needs at least three.
  return { graph, moved: graph.getChildren(pageId)[2].id };
}

async function save(graph: SceneGraph) {
  return serializeDesign(graph, { runtime: await exportTextShaping(graph) });
}

function moveAndSave({ graph, moved }: ReturnType<typeof createDesign>) {
  // One further to the right each time, so that no save meets the design as it was saved before.
  graph.updateNode(moved, { x: (graph.getNode(moved)?.x ?? 0) + 1 });
  return save(graph);
}
