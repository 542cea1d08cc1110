import { SceneGraph } from '#design/scene';
import { computeAllLayouts, loadLayoutEngine } from '#design/text';
import type { Comparison } from './Comparison';

await loadLayoutEngine();

const { graph, frameId, layers } = createBoard();
let drag = 0;

export default [
  {
    what: 'lay out a frame of 1,000 layers, four levels deep, at a step of a drag',
    run: () =>
      graph.runPreviewUpdates(() => {
        graph.updateNode(frameId, { width: 1200 + (++drag % 100) });
        computeAllLayouts(graph, frameId);
      }),
    reference: { what: 'structuredClone of these layers', run: () => structuredClone(layers) },
    goal: 1,
  },
] satisfies Comparison[];

/** Columns of cards, each with rows of shapes that fill them. */
function createBoard() {
  const graph = new SceneGraph();
  const frame = graph.createNode('FRAME', graph.getPages()[0].id, { layoutMode: 'HORIZONTAL', itemSpacing: 8 });
  const row = {
    layoutMode: 'HORIZONTAL',
    counterAxisSizing: 'HUG',
    layoutAlignSelf: 'STRETCH',
    itemSpacing: 4,
  } as const;
  for (let column = 0; column < 10; column++) {
    const list = graph.createNode('FRAME', frame.id, {
      layoutMode: 'VERTICAL',
      primaryAxisSizing: 'HUG',
      layoutGrow: 1,
    });
    for (let card = 0; card < 11; card++) {
      const line = graph.createNode('FRAME', list.id, row);
      for (let k = 0; k < 8; k++) {
        graph.createNode('RECTANGLE', line.id, { width: 10 + k, height: 20 + card, layoutGrow: k % 2 });
      }
    }
  }
  return { graph, frameId: frame.id, layers: graph.flattenTree(frame.id).map(({ node }) => node) };
}
