/*
 * Checks the ways between node, canvas and screen on one small graph that both tests share. Its
 * frame is mirrored, which the layers inside must follow. Neither test writes to the graph, so the
 * second still finds the frame unturned.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '../document/SceneGraph';
import { getNodeSpace } from './getNodeSpace';

const graph = new SceneGraph();
const frame = graph.createNode('FRAME', graph.getPages()[0].id, {
  x: 100,
  y: 50,
  width: 200,
  height: 100,
  flipX: true,
});
const child = graph.createNode('RECTANGLE', frame.id, { x: 10, y: 20, width: 40, height: 20 });
const line = graph.createNode('LINE', frame.id, { x: 10, width: 40, height: 0, rotation: 90 });
const view = { panX: 7, panY: -3, zoom: 2 };

// The child's corner lies at x = 10 in a frame 200 wide, so mirrored at 190, and at 290 on the
// canvas. Its far corner is at (250, 90), which the view takes to 250 * 2 + 7 = 507 and 90 * 2 - 3
// = 177.
test('points lead from a mirrored layer to the screen and back', () => {
  const space = getNodeSpace(graph);
  expect(space.toWorld(child, { x: 0, y: 0 })).toEqual({ x: 290, y: 70 });
  expect(space.toScreen(child, { x: 40, y: 20 }, view)).toEqual({ x: 507, y: 177 });
  expect(space.screenToLocal(child, { x: 507, y: 177 }, view)).toEqual({ x: 40, y: 20 });
  expect(space.toLocal(child, { x: 290, y: 70 })).toEqual({ x: 0, y: 0 });
  expect([space.rotation(child), space.rotationDirection(child), space.reflections(child)]).toEqual([
    180,
    -1,
    { x: -1, y: 1 },
  ]);
  expect(space.direction(child, { x: 3, y: 4 })).toEqual({ x: -3, y: 4 });
  // Its box upright, from the same corner on the canvas.
  expect(roundValues(space.unreflectedWorldMatrix(child))).toEqual(Object.assign({}, [1, 0, 250, 0, 1, 70, 0, 0, 1]));
  expect(space.rotationOrigin(line)).toEqual({ x: 290, y: 50 });
});

test('a turn that is only shown takes along what lies inside', () => {
  const space = getNodeSpace(graph, { nodeId: frame.id, angle: 90 });
  expect(roundValues(space.bounds(child))).toEqual({ x: 170, y: 10, width: 20, height: 40 });
  expect(roundValues(space.bounds(frame))).toEqual({ x: 150, y: 0, width: 100, height: 200 });
  expect([frame.rotation, space.node(frame).rotation, space.node(child)]).toEqual([0, 90, child]);
  expect(roundValues(space.handles(frame).nw)).toEqual(roundValues(space.toWorld(frame, { x: 0, y: 0 })));
});

/**
 * Makes arrays into objects keyed by index, hence the `Object.assign` above. Adding 0 turns -0
 * into 0, which `toEqual` tells apart.
 */
function roundValues(record: object): object {
  return Object.fromEntries(Object.entries(record).map(([key, value]) => [key, Math.round(value) + 0]));
}
