/*
 * Opens a dialog on a shared project, lets another participant edit the same composition or layer
 * before it is applied, and checks the result. Applying must write only what the user changed, on
 * top of the project as it is by then.
 */
import type { ReactNode } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { CompositionSettingsDialog } from '../compositions/CompositionSettingsDialog';
import { LayerTimingSheet } from '../sheets/LayerTimingSheet';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { EditorProvider } from '../useEditor';
import { createTestSession } from './testing/createTestSession';

async function open(dialog: ReactNode) {
  const { session, others } = createTestSession(keyedProject());
  const { editor, stop } = createTestEditor(keyedProject(), { session });
  onTestFinished(stop);
  editor.layers.selectLayer('b');
  // The layer test trims at the playhead, so this one second becomes the inPoint that it expects.
  editor.playback.seekTime(1);
  const page = await render(<EditorProvider value={editor}>{dialog}</EditorProvider>);
  return { editor, others, page };
}

test('settings of a composition take back nothing that others have changed since they were opened', async () => {
  const { editor, others, page } = await open(<CompositionSettingsDialog />);
  const { duration } = editor.state.view;
  // One foreign edit comes before the user types and one after. Values copied when the dialog
  // opened, or at the first typing, would therefore undo at least one of them.
  others.edit((project) => ({ ...project, width: 300, background: '#ff0000' }));
  await userEvent.fill(page.getByLabelText('Название проекта'), 'Новое имя');
  others.edit((project) => ({ ...project, fps: 24 }));
  await page.getByRole('button', { name: 'Применить' }).click();
  // Only the title is the user's own. The duration has to stay as it was, even though the frame
  // rate has changed beneath the dialog.
  expect(editor.state.view).toMatchObject({ title: 'Новое имя', width: 300, background: '#ff0000', fps: 24, duration });
});

test('a layer gets its new time beside what others have changed of it since', async () => {
  const { editor, others, page } = await open(<LayerTimingSheet />);
  await vi.waitFor(() => expect(page.getByRole('button', { name: 'Обрезать слева' }).query()).not.toBeNull());
  await page.getByRole('button', { name: 'Обрезать слева' }).click();
  // This falls between the trim and its applying. Writing back a whole layer from before it would
  // lose the new y.
  others.edit((project) => ({
    ...project,
    layers: project.layers.map((layer) => (layer.id === 'b' ? { ...layer, y: 7 } : layer)),
  }));
  await page.getByRole('button', { name: 'Применить' }).click();
  expect(editor.state.view.layers.find(({ id }) => id === 'b')).toMatchObject({ inPoint: 1, y: 7 });
});
