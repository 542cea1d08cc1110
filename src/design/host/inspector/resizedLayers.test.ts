import { expect, test } from 'vitest';
import { createEditor } from '#design/editor';
import { type DesignNode, SceneGraph } from '#design/scene';
import { stroke } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { resizedLayers } from './resizedLayers';

test('the layers of an instance follow a typed width, its own or that of its frame, and go on following their component while it is there', async () => {
  await loadLayoutEngine();
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const scale = { horizontalConstraint: 'SCALE' } as const;
  const component = graph.createNode('COMPONENT', pageId, { width: 100, height: 100 });
  const dot = graph.createNode('ELLIPSE', component.id, { x: 10, width: 40, strokes: [stroke(2)], ...scale });
  const frame = graph.createNode('FRAME', pageId, { width: 200, height: 100 });
  const alone = graph.createInstance(component.id, pageId);
  const framed = graph.createInstance(component.id, frame.id, { ...scale });
  const editor = createEditor({ graph });
  const widen = (node: DesignNode | null, width: number) => {
    for (const [id, changes] of resizedLayers(graph, node ? [node] : [])(['width', width]))
      editor.updateNodeWithUndo(id, changes);
  };
  widen(alone, 150);
  widen(frame, 300);
  const layers = [alone, framed].map((instance) => graph.getChildren(instance?.id ?? '')[0]);
  const isWider = { x: 15, width: 60, strokes: [{ weight: 2 }] };
  expect(layers).toMatchObject([isWider, isWider]);
  editor.updateNodeWithUndo(dot.id, { strokes: [stroke(3)], width: 20 });
  await new Promise((resolve) => setTimeout(resolve));
  const hasFollowed = { x: 15, width: 30, strokes: [{ weight: 3 }] };
  expect(layers).toMatchObject([hasFollowed, hasFollowed]);
  graph.deleteNode(component.id);
  widen(alone, 300);
  widen(frame, 600);
  const isStillWider = { x: 30, width: 60, strokes: [{ weight: 3 }] };
  expect(layers).toMatchObject([isStillWider, isStillWider]);
  editor.undoAction();
  expect(layers[1]).toMatchObject(hasFollowed);
});
