/*
 * Checks that the fit check comes to an end and refuses a step when two components name each other
 * as their component.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '../document/SceneGraph';
import { createFitCheck } from './createFitCheck';
import { recordGraphChange } from './recordGraphChange';

test('components that follow each other in a circle, as files can have them, are edited together', () => {
  const graph = new SceneGraph();
  const [one, other] = Array.from('12', () => graph.createNode('COMPONENT', graph.getPages()[0].id));
  graph.updateNode(one.id, { componentId: other.id });
  graph.updateNode(other.id, { componentId: one.id });
  const stop = recordGraphChange(graph);
  graph.updateNode(one.id, { opacity: 0.5 });
  const change = stop();

  // Only the other component was edited elsewhere, but the first one refers to it, so its opacity
  // step doesn't fit.
  expect(createFitCheck(graph, graph, new Map([[other.id, ['fills']]]))(change)).toBe(false);
});
