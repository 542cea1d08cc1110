/*
 * Checks what a failed load does to the sheets, with a plugins room whose promise the test rejects
 * by hand.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createTestEditor } from '../testing/createTestEditor';
import { testRooms } from '../testing/testRooms';
import { EditorProvider } from '../useEditor';
import { EditorSheets } from './EditorSheets';

test('a sheet whose room can’t be loaded closes, but not the one to which the user has gone on', async () => {
  let fail = () => {};
  const promise = new Promise<never>((_, reject) => {
    fail = () => reject(new Error('Нет связи'));
  });
  const { editor, notices, stop } = createTestEditor(undefined, { rooms: { ...testRooms, plugins: () => promise } });
  onTestFinished(stop);
  await render(
    <EditorProvider value={editor}>
      <EditorSheets />
    </EditorProvider>,
  );
  editor.screen.openSheet('plugins');
  // Gives the plugins sheet a frame to mount and start loading before another replaces it.
  await new Promise(requestAnimationFrame);
  editor.screen.openSheet('workspaceSettings');
  await expect.element(page.getByRole('dialog')).toBeVisible();
  fail();
  // Leaves time for a wrong closing to show.
  await new Promise(requestAnimationFrame);
  expect(editor.state.openSheet).toBe('workspaceSettings');

  // The promise is already rejected, so this time the failure comes while its own sheet is open.
  editor.screen.openSheet('plugins');
  await expect.poll(() => editor.state.openSheet).toBeNull();
  expect(notices).toContain('Нет связи');
});
