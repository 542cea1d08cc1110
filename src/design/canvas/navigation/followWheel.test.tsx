/*
 * Sends wheel events to DOM elements and waits for the editor's view to follow, since it moves
 * only in the next animation frame.
 */
import { expect, test, vi } from 'vitest';
import { createEditor } from '#design/editor';
import { SceneGraph } from '#design/scene';
import { followWheel } from './followWheel';

test('the wheel moves the view, which comes to rest also when its canvas is closed in the midst of it', async () => {
  const canvas = document.body.appendChild(document.createElement('canvas'));
  const editor = createEditor({ graph: new SceneGraph() });
  const end = followWheel(canvas, editor);
  canvas.dispatchEvent(new WheelEvent('wheel', { deltaY: 40, cancelable: true }));
  await vi.waitFor(() => expect(editor.state.panY).toBeLessThan(0));
  expect(editor.state.navigation.phase).toBe('settling');
  // This clears the 120 ms timer that would have ended the settling, so the end has to set the
  // phase to idle itself.
  end();
  expect(editor.state.navigation.phase).toBe('idle');
  canvas.remove();
});

test('the wheel moves the view over controls on the canvas, too, but scrolls a menu there', async () => {
  const board = document.body.appendChild(document.createElement('div'));
  board.innerHTML = '<canvas></canvas><button>Перо</button><div role="menu"><p>Вид</p></div>';
  const editor = createEditor({ graph: new SceneGraph() });
  const end = followWheel(board, editor);
  // dispatchEvent returns false once preventDefault was called, so true here means that the wheel
  // was taken from the browser. The events must bubble to reach the listener on the board.
  const isTaken = ['button', 'p'].map(
    (place) =>
      !board
        .querySelector(place)
        ?.dispatchEvent(new WheelEvent('wheel', { deltaY: 40, bubbles: true, cancelable: true })),
  );
  expect(isTaken).toEqual([true, false]);
  await vi.waitFor(() => expect(editor.state.panY).toBeLessThan(0));
  end();
  board.remove();
});
