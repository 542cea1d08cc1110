/*
 * Drives the canvas of a test editor with pointer events and checks the selection, pan, zoom and
 * tool that they leave in its state. Each test opens an editor of its own over the same four
 * layers. The order of calls matters: a gesture begins with a down event, goes on with moves and
 * closes with an end, and a second finger is told from the first by its pointerId.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { canvasPointer } from '../../testing/canvasPointer';
import { createTestEditor } from '../../testing/createTestEditor';

const empty = createProject();
/**
 * The squares reach 20 to each side of their x and y, so a spans 80 to 120 across and b 180 to
 * 220. The locked and the hidden one stand in the same row, where a wide frame crosses them too.
 */
const layers = ['a', 'b', 'locked', 'hidden'].map((id, k) =>
  createLayer('rectangle', empty, {
    id,
    width: 40,
    height: 40,
    x: 100 * (k + 1),
    y: 100,
    locked: id === 'locked',
    visible: id !== 'hidden',
  }),
);

function openCanvas(fixed?: Partial<PointerEvent>) {
  const { editor } = createTestEditor({ ...empty, layers });
  return { editor, pointer: canvasPointer(editor, fixed) };
}

test('a frame selects what it touches, and with Shift adds it', () => {
  const { editor, pointer } = openCanvas();
  editor.view.beginMarquee(pointer.down(10, 10));
  pointer.move(120, 200);
  // Only the last place counts: at the move before, the frame reached no further than a. Its edge
  // at 80 just meets the upper edges of the squares, which is enough to touch them.
  pointer.end(500, 80);
  expect(editor.state).toMatchObject({ selectedLayerIds: ['a', 'b'], selectedLayerId: 'b', marquee: null });
  editor.view.beginMarquee(pointer.down(10, 10));
  pointer.end(10, 12);
  expect(editor.state).toMatchObject({ selectedLayerIds: null, selectedLayerId: null });
  editor.store.setState({ selectedLayerId: 'b' });
  // With Shift, b stays first and a, whose corner at 80, 80 lies inside the frame, is added after
  // it.
  editor.view.beginMarquee(pointer.down(10, 10, { shiftKey: true }));
  pointer.end(90, 90);
  expect(editor.state.selectedLayerIds).toEqual(['b', 'a']);
});

test('the space bar with a drag moves the view and is no tap; a lost pointer puts the view back', () => {
  const { editor, pointer } = openCanvas();
  expect(editor.view.beginViewGesture(pointer.down(100, 100))).toBe(false);
  editor.view.holdSpace();
  expect(editor.view.beginViewGesture(pointer.down(100, 100))).toBe(true);
  pointer.move(130, 90);
  expect(editor.state.pan).toEqual([30, -10]);
  pointer.end(130, 90, 'pointercancel');
  expect(editor.state.pan).toEqual([0, 0]);
  // Letting go of the space bar is a tap only if no drag used it meanwhile, so this one gives
  // false and the next, with nothing in between, gives true.
  expect(editor.view.releaseSpace()).toBe(false);
  editor.view.holdSpace();
  expect(editor.view.releaseSpace()).toBe(true);
});

test('a second finger takes back what the first one dragged, and both move and zoom the canvas', () => {
  const { editor, pointer } = openCanvas({ pointerType: 'touch' });
  const second = { pointerId: 2, isPrimary: false };
  expect(editor.view.beginViewGesture(pointer.down(100, 100))).toBe(false);
  pointer.press(100, 100, layers[0]);
  pointer.move(140, 100);
  expect(editor.view.beginViewGesture(pointer.down(240, 100, second))).toBe(true);
  expect(editor.state.view.layers[0].x).toBe(100);
  // The fingers are now at 140 and 240, so 190 is the middle between them.
  const held = editor.view.pointAt(pointer.down(190, 100));
  // The distance grows from 100 to 200, which doubles the zoom, and the middle goes from 190, 100
  // to 240, 150. The point held there has to travel with it.
  pointer.move(340, 150, second);
  pointer.move(140, 150);
  expect(editor.state.zoom).toBeCloseTo(2);
  expect(editor.view.pointAt(pointer.down(240, 150))).toEqual(held);
  pointer.end(140, 150);
  // The finger that is left must not go on zooming or start a drag.
  pointer.move(500, 500, second);
  expect(editor.state.zoom).toBeCloseTo(2);
  expect(editor.view.isViewGestureOpen()).toBe(false);
});

test('what a resting hand drags is taken back for a pen, and a tool that was chosen since stays', () => {
  const { editor, pointer } = openCanvas({ pointerType: 'touch' });
  editor.store.setState({ selectedLayerId: 'b' });
  editor.view.beginViewGesture(pointer.down(100, 100));
  pointer.press(100, 100, layers[0]);
  pointer.move(140, 100);
  editor.view.takeBackFingers();
  expect(editor.state).toMatchObject({ selectedLayerId: 'b', canUndo: false });
  expect(editor.state.view.layers[0].x).toBe(100);
  editor.screen.chooseTool('freehand');
  // Nothing is left to take back here, so a second call must not bring back the earlier tool.
  editor.view.takeBackFingers();
  expect(editor.state.tool).toBe('freehand');
});

test('two fingers beside an edited path leave its points and the selection alone', () => {
  const { editor, pointer } = openCanvas({ pointerType: 'touch' });
  editor.store.setState({ selectedLayerId: 'b' });
  editor.canvas.editLayerPoints();
  editor.view.beginViewGesture(pointer.down(100, 100));
  pointer.press(100, 100, layers[0]);
  expect(editor.state).toMatchObject({ tool: 'select', selectedLayerId: 'a' });
  editor.view.beginViewGesture(pointer.down(240, 100, { pointerId: 2, isPrimary: false }));
  // The first finger's press had already left the path and selected a; both are undone, not just a
  // drag.
  expect(editor.state).toMatchObject({ tool: 'nodes', selectedLayerId: 'b' });
});

test('the view fits what is selected', () => {
  const { editor } = openCanvas();
  editor.store.setState({ selectedLayerId: 'b' });
  editor.view.fitView('selection');
  // Of the 512 pixels, 85% go to the 40 units of b, hence a zoom of 10.88.
  expect(editor.view.pointAt({ clientX: 256, clientY: 256 })).toEqual([200, 100]);
  expect(editor.state.zoom).toBeCloseTo((512 * 0.85) / 40);
});

test('what was zoomed in on stays in view when a panel takes room from the canvas', () => {
  const { editor } = openCanvas();
  editor.store.setState({ selectedLayerId: 'b' });
  editor.view.fitView('selection');
  editor.view.placeStage({ left: 0, top: 0, width: 300, height: 200 });
  expect(editor.view.pointAt({ clientX: 150, clientY: 100 })).toEqual([200, expect.closeTo(100)]);
});
