/*
 * Fits and reveals layers in a window whose upper part is covered, and checks on the screen where
 * they come to lie. A point `y` of the page shows at `panY + y * zoom`.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '#design/scene';
import { createEditor } from '../core/createEditor';

// The middle of the frame is 900 + 120 = 1020 across and 900 + 320 = 1220 down, and changing the
// zoom must keep it there.
test('below what lies over the canvas, layers come into the middle of what can be seen', () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const { id } = graph.createNode('FRAME', page.id, { x: 900, y: 900, width: 240, height: 640 });
  const editor = createEditor({ graph, getViewportSize: () => ({ width: 400, height: 400, top: 100 }) });
  editor.zoomToFit();
  expect(editor.state.zoom).toBe(0.5);
  expect(editor.viewCenter()).toEqual({ x: 1020, y: 1220 });
  editor.zoomToLevel(1);
  expect(editor.viewCenter()).toEqual({ x: 1020, y: 1220 });
  editor.pan(0, -300);
  // At zoom 1 the frame is 640 high and only 380 fit, so this zooms out instead of just centring.
  editor.revealNodes([id], 10);
  const { panY, zoom } = editor.state;
  expect(panY + 900 * zoom).toBeGreaterThan(100);
});

test.each([
  ['as high as ten windows', { width: 240, height: 4000 }],
  ['as wide as ten', { width: 4000, height: 1900 }],
])('above a frame %s, its name stays in the view', (_, size) => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  graph.createNode('FRAME', page.id, { x: 0, y: 500, ...size });
  const editor = createEditor({ graph, getViewportSize: () => ({ width: 800, height: 400, top: 64 }) });
  editor.zoomToFit();
  const { panY, zoom } = editor.state;
  // Leaves 30 pixels for the name between the covered part and the frame.
  expect(panY + 500 * zoom).toBeGreaterThanOrEqual(64 + 30);
  expect(panY + (500 + size.height) * zoom).toBeLessThanOrEqual(64 + 400);
});
