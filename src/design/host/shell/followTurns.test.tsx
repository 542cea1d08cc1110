/*
 * Resizes a real element and reads the pan from the editor, with the pointer stubbed as coarse
 * because followTurns leaves the view alone for others.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createEditor } from '#design/editor';
import { followTurns } from './followTurns';

afterEach(() => vi.unstubAllGlobals());

test('a phone that is turned keeps the middle of the board, and the browser’s own bars don’t move it', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  const board = document.body.appendChild(document.createElement('div'));
  const size = async (width: number, height: number) => {
    Object.assign(board.style, { width: `${width}px`, height: `${height}px` });
    // Whoever observes later hears of it later.
    await new Promise((resolve) => {
      const observer = new ResizeObserver(() => {
        observer.disconnect();
        requestAnimationFrame(resolve);
      });
      observer.observe(board);
    });
  };
  await size(300, 600);
  const editor = createEditor();
  const { panX, panY } = editor.state;
  const end = followTurns(board, editor);
  await size(300, 540);
  expect(editor.state).toMatchObject({ panX, panY });
  await size(600, 300);
  // (600 - 300) / 2 is 150 and (300 - 600) / 2 is -150. The height counts from 600, not 540, since
  // a change of height alone leaves the remembered size untouched.
  expect(editor.state).toMatchObject({ panX: panX + 150, panY: panY - 150 });
  end();
  board.remove();
});
