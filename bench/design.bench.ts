import { type Matrix, Matrix2D } from '#basics';
import { getLocalMatrix, SceneGraph } from '#design/scene';
import { createLargeDocument } from '#design/scene/testing';
import type { Comparison } from './Comparison';

const large = createLargeDocument(10_000);
const pointer = Array.from({ length: 20 }, (_, k) => ({ x: 100 + 40 * k, y: 90 + 7 * k }));

const { graph: shown, componentId, layers } = createInstances(500, 20);
let change = 0;

export default [
  {
    what: 'find the layer under the pointer, 20 times in 10,000 layers',
    run: () => pointer.map(({ x, y }) => large.graph.hitTestDeep(x, y, large.pageId, 3)),
    reference: {
      what: 'as many walks that multiply all matrices',
      run: () => pointer.map(() => multiplyAll(large.graph, large.graph.rootId, Matrix2D.identity())),
    },
    goal: 1,
  },
  {
    what: 'bring a change to 500 instances of 20 layers',
    run: () => {
      shown.updateNode(shown.getChildren(componentId)[0].id, { opacity: ++change % 2 });
      shown.syncInstances(componentId);
    },
    reference: { what: 'structuredClone of these layers', run: () => structuredClone(layers) },
    goal: 2,
  },
  {
    what: 'delete a frame of 10,000 layers',
    ...deletionOf(10_000),
    reference: { what: 'the same with 1,000 layers', ...deletionOf(1_000) },
    goal: 15,
  },
] satisfies Comparison[];

function multiplyAll(graph: SceneGraph, id: string, matrix: Matrix): number {
  return graph
    .getChildren(id)
    .reduce((sum, child) => sum + multiplyAll(graph, child.id, Matrix2D.multiply(matrix, getLocalMatrix(child))), 1);
}

function createInstances(count: number, layerCount: number) {
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const componentId = graph.createNode('COMPONENT', pageId).id;
  for (let k = 0; k < layerCount; k++) {
    graph.createNode('TEXT', componentId, {
      text: `Layer ${k}`,
      x: k,
      styleRuns: [{ start: 0, length: 5, style: {} }],
    });
  }
  const layers = Array.from({ length: count }, () => graph.createInstance(componentId, pageId)?.childIds ?? [])
    .flat()
    .map((id) => graph.getNode(id));
  return { graph, componentId, layers };
}

/** Each run gets the frame back afterwards, which doesn't count. */
function deletionOf(count: number): Pick<Comparison, 'run' | 'time'> {
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const frame = graph.createNode('FRAME', pageId);
  for (let k = 0; k < count; k++) graph.createNode('RECTANGLE', frame.id);
  const nodes = [frame, ...graph.getChildren(frame.id)];
  return {
    run: () => graph.deleteNode(frame.id),
    time: async (run) => {
      const start = performance.now();
      run();
      const duration = performance.now() - start;
      for (const node of nodes) graph.registerNode(node, node.parentId);
      graph.insertChildAt(frame.id, pageId, 0);
      return duration;
    },
  };
}
