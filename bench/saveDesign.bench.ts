import { serializeDesign } from '#design/formats';
import { exportTextShaping } from '#design/render';
import { createLargeDocument } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import type { Comparison } from './Comparison';
import { longestPause } from './longestPause';

loadTestFonts(await loadDrawingLibrary());
const { graph, pageId } = createLargeDocument(6_000);
for (let k = 0; k < 3_000; k++)
  graph.createNode('TEXT', pageId, { text: `Every third layer is a text, as number ${k} is` });

export default [
  {
    what: 'save a design of 10,000 layers: its longest pause',
    run: async () => serializeDesign(graph, { runtime: await exportTextShaping(graph) }),
    time: longestPause,
    reference: { what: 'copy the design once', run: () => structuredClone(graph.nodes) },
    goal: 2,
  },
] satisfies Comparison[];
