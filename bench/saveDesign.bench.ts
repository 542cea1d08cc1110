import { exportFigFile } from '#design/formats';
import { createLargeDocument } from '#design/scene/testing';
import type { Comparison } from './Comparison';
import { longestPause } from './longestPause';

const { graph } = createLargeDocument(9_000);

export default [
  {
    what: 'save a design of 10,000 layers: its longest pause',
    run: () => exportFigFile(graph),
    time: longestPause,
    reference: { what: 'copy the design once', run: () => structuredClone(graph.nodes) },
    goal: 2,
  },
] satisfies Comparison[];
