/*
 * Checks that the weight of a design hardly grows when instances recolour a heavy drawing.
 */
import { expect, test } from 'vitest';
import { markInstanceOverrides, SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { weightOfDesign } from './fileSize';

test('a large drawing counts once, in however many instances it has another colour', () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const component = graph.createNode('COMPONENT', page.id, { width: 9, height: 9 });
  const vertices = Array.from({ length: 10_000 }, (_, x) => ({ x, y: 0 }));
  // Each of the 10,000 segments starts and ends at its own vertex; only the amount of data matters
  // here, not the shape.
  const segments = vertices.map((point, k) => ({ start: k, end: k, tangentStart: point, tangentEnd: point }));
  graph.createNode('VECTOR', component.id, { vectorNetwork: { vertices, segments, regions: [] } });
  // Weighed before there are instances, as the measure for later.
  const { bytes } = weightOfDesign(graph);
  for (let k = 0; k < 9; k++) {
    const instance = graph.createInstance(component.id, page.id);
    const [drawing] = graph.getChildren(instance?.id ?? '');
    graph.updateNode(drawing.id, { fills: [solid(1, 0, 0)] });
    markInstanceOverrides(graph, drawing.id, ['fills']);
  }
  expect(bytes).toBeGreaterThan(400_000);
  // Nine more copies of the drawing would make about ten times the weight; a tenth more is all
  // that the nine overrides may add.
  expect(weightOfDesign(graph).bytes).toBeLessThan(1.1 * bytes);
});
