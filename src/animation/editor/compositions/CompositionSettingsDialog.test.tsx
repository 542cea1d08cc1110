/*
 * Presses the preset and then the submit button in a rendered dialog, and checks what reaches the
 * editor's state.
 */
import { expect, onTestFinished, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { createLayer, createProject } from '#animation/document';
import { createTestEditor } from '../testing/createTestEditor';
import { EditorProvider } from '../useEditor';
import { CompositionSettingsDialog } from './CompositionSettingsDialog';

test('the preset for Telegram takes the whole picture along', async () => {
  const story = { ...createProject(), width: 1024, height: 1024 };
  const word = createLayer('rectangle', story, { x: 1000, y: 24 });
  const { editor, stop } = createTestEditor({ ...story, layers: [word] });
  // Registered before rendering, so that the editor is stopped even when an expectation fails.
  onTestFinished(stop);
  const page = await render(
    <EditorProvider value={editor}>
      <CompositionSettingsDialog />
    </EditorProvider>,
  );
  await page.getByRole('button', { name: 'Пресет Telegram' }).click();
  await page.getByRole('button', { name: 'Применить' }).click();
  expect(editor.state.view).toMatchObject({ width: 512, height: 512, duration: 3, fps: 60 });
  // The scale is 512 / 1024 = 0.5, measured from the middle: x is 256 + (1000 - 512) * 0.5 = 500.
  expect(editor.state.view.layers[0]).toMatchObject({ x: 500, y: 12, scaleX: 0.5 });
});
