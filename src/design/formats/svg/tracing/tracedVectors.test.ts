/*
 * Checks that vectors traced from an image land where the image showed them, first by the
 * placement alone, then by the bounds of a vector created in a frame there.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '#design/scene';
import { pathDataToVectorNetwork } from '../vectors/pathDataToVectorNetwork';
import { createTracedVectors, vectorContentPlacement } from './tracedVectors';

// A turned image keeps its whole box, and so does content only 0.2 short of the height, since less
// than 0.5 doesn't count as smaller.
test('what was traced lies where the image shows it', () => {
  const graph = new SceneGraph();
  const page = graph.getPages()[0].id;
  const image = graph.createNode('RECTANGLE', page, { x: 50, y: 60, width: 100, height: 100 });
  const content = { x: 10, y: 20, width: 30, height: 40 };
  const whole = { x: 50, y: 60, width: 100, height: 100, offsetX: 0, offsetY: 0 };
  expect(vectorContentPlacement({ ...image, rotation: 5 }, content)).toEqual(whole);
  expect(vectorContentPlacement(image, { x: 0, y: 0, width: 100, height: 99.8 })).toEqual(whole);

  // The frame goes to 50 + 10 and 60 + 20, and the path moves back by 10 and 20, so the offset
  // counts once.
  const placement = vectorContentPlacement(image, content);
  const frame = graph.createNode('FRAME', page, { x: placement.x, y: placement.y });
  const vectorNetwork = pathDataToVectorNetwork('M10 20h30v40z');
  createTracedVectors(graph, frame.id, { paths: [{ vectorNetwork, fills: [], strokes: [], elements: [] }] }, placement);
  const [vector] = graph.getChildren(frame.id);
  expect([vector.name, graph.getAbsoluteBounds(vector.id)]).toEqual([
    'path 1',
    { x: 60, y: 80, width: 30, height: 40 },
  ]);
});
