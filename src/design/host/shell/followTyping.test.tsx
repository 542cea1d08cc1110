/*
 * Drives followTyping through a real editor and reads pan and zoom from its state. The first test
 * stubs a coarse pointer, so that starting and leaving a text schedule the zoom in and the way
 * back. The second leaves the pointer as it is and types enough to push the caret past the board's
 * edge.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createEditor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { followTyping } from './followTyping';
import { prepareTexts } from './prepareTexts';

afterEach(() => vi.unstubAllGlobals());

/**
 * The view moves in a frame that followTyping asks for when the edited text changes. The outer
 * callback runs in that frame, the inner one after it.
 */
const frames = () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));

test('on a phone tiny letters can be read while they are typed; afterwards the view is where it was, once nothing is in the hand', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  const board = document.body.appendChild(document.createElement('div'));
  Object.assign(board.style, { width: '390px', height: '700px' });
  const editor = createEditor();
  const id = editor.createShape('TEXT', 900, 1500, 200, 24);
  const end = followTyping(board, editor);
  const view = () => [editor.state.zoom, editor.state.panX, editor.state.panY].map((value) => Number(value.toFixed(3)));
  const type = async () => {
    editor.textEditing.startTextEditing(id);
    await frames();
  };
  editor.setZoomAroundPoint(0.3, 0, 0);
  const before = view();

  await type();
  const { zoom, panX, panY } = editor.state;
  expect((editor.getNode(id)?.fontSize ?? 0) * zoom).toBeCloseTo(16);
  const place = { x: 900 * zoom + panX, y: 1500 * zoom + panY };
  expect(place.x > 0 && place.x < 100 && place.y > 0 && place.y < 350).toBe(true);

  // goBack asks for another frame as long as an interactive edit lasts, so the zoom holds until
  // letGo is called.
  const letGo = editor.beginInteractiveEdit();
  editor.textEditing.leaveText();
  await frames();
  expect(editor.state.zoom).toBe(zoom);
  letGo();
  await frames();
  expect(view()).toEqual(before);

  await type();
  // Ten pixels are enough: the view no longer equals the one that was shown, so goBack drops the
  // way back.
  editor.pan(10, 0);
  const moved = view();
  editor.textEditing.leaveText();
  await frames();
  expect(view()).toEqual(moved);
  end();
  board.remove();
});

test('the view follows the caret out of the picture, but not where somebody presses or has moved the view', async () => {
  const board = document.body.appendChild(document.createElement('div'));
  Object.assign(board.style, { width: '600px', height: '400px' });
  await prepareTexts();
  const editor = createEditor();
  editor.attachCanvasRenderer(await createTestRenderer());
  const end = followTyping(board, editor);
  const { input, textEditor, startTextEditing } = editor.textEditing;
  const id = editor.createShape('TEXT', 20, 100, 200, 24);
  editor.updateNodeWithUndo(id, { textAutoResize: 'WIDTH_AND_HEIGHT' });
  startTextEditing(id);
  const caretX = () => 20 + (textEditor.getCaretRect()?.x ?? 0) + editor.state.panX;

  input.insertText('Short');
  expect(editor.state.panX).toBe(0);
  input.insertText(' and then ever more words'.repeat(9));
  // A quarter of the 600 pixels stays free beside the caret, so it lands near 450.
  expect(caretX()).toBeGreaterThan(300);
  expect(caretX()).toBeLessThan(600);
  editor.pan(2000, 0);
  const { panX } = editor.state;
  expect(caretX()).toBeGreaterThan(2000);
  // While the press lasts, the new place of the caret is noted but not shown. The letter typed
  // after the release changes it again, and then the view follows.
  board.dispatchEvent(new PointerEvent('pointerdown'));
  textEditor.moveToTextStart();
  editor.textSelectionChanged();
  dispatchEvent(new PointerEvent('pointerup'));
  expect(editor.state.panX).toBe(panX);
  input.insertText('A');
  expect(caretX()).toBeLessThan(600);
  end();
  board.remove();
});
