/*
 * Tests the sheets for clip import and layer timing in a browser page, through `EditorSheets`.
 * Each test calls `open`, which makes an editor, selects layer `a` at time 1 and waits for the
 * dialog. The test then acts on the page or the document and reads the outcome mostly from the
 * editor's state.
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { EditorSheet } from '../AnimationEditorState';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { EditorProvider } from '../useEditor';
import { EditorSheets } from './EditorSheets';

/**
 * Replaced by `open` with the stop of its editor; empty at first, so that `afterEach` can call it
 * even if no editor was made.
 */
let stop = () => {};
afterEach(() => stop());

/**
 * `prepare` runs before the sheet opens, because the timing sheet takes its layer, view and time
 * just once, when it mounts.
 */
async function open(openSheet: EditorSheet, prepare?: (editor: Editor) => void) {
  const opened = createTestEditor(keyedProject());
  stop = opened.stop;
  opened.editor.store.setState({ selectedLayerId: 'a', time: 1 });
  prepare?.(opened.editor);
  opened.editor.store.setState({ openSheet });
  await render(
    <EditorProvider value={opened.editor}>
      <EditorSheets />
    </EditorProvider>,
  );
  await expect.element(page.getByRole('dialog')).toBeVisible();
  return opened.editor;
}

/**
 * Uploads two equal pictures through the second file input of the dialog. Only their numbered
 * names differ.
 */
async function chooseFrames(): Promise<void> {
  const canvas = new OffscreenCanvas(32, 32);
  canvas.getContext('2d')?.fillRect(0, 0, 32, 32);
  const picture = await canvas.convertToBlob();
  const input = document.querySelectorAll<HTMLInputElement>('[role="dialog"] input[type="file"]')[1];
  await userEvent.upload(input, [new File([picture], 'f1.png'), new File([picture], 'f2.png')]);
}

test('numbered pictures become a clip at the playhead', async () => {
  const editor = await open('clipImport');
  await chooseFrames();
  await expect.poll(() => editor.state.openSheet).toBeNull();
  // The project starts with three layers, so the new clip is at index 3.
  const clip = editor.state.view.layers[3];
  expect(clip).toMatchObject({ name: 'f1', inPoint: 1, compositionId: expect.any(String) });
  expect(editor.state).toMatchObject({ selectedLayerId: clip.id, activePanel: 'timeline', time: 1 });
  editor.document.undoEdit();
  // The clip refers to a composition of its own. That one came in the same step, so a single undo
  // has to take it away too.
  expect(editor.state.project.compositions).toHaveLength(1);
});

test('a clip that was read for an older project is told to be added again', async () => {
  const editor = await open('clipImport');
  const changeProject = () =>
    editor.document.edit({ label: 'Изменение композиции', change: () => ({ ...editor.state.view, title: 'Другое' }) });
  // The upload's own change event bubbles up to the document, so the project is edited just as the
  // files are chosen, before their import is applied.
  document.addEventListener('change', changeProject, { once: true });
  await chooseFrames();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Проект изменился во время импорта');
  expect(editor.state.view.layers).toHaveLength(3);
});

test('a layer is trimmed at the playhead when that is applied, and the playhead stays there', async () => {
  const editor = await open('layerTiming');
  await page.getByRole('button', { name: 'Обрезать справа' }).click();
  // Until it is applied, the trim is only a draft in the dialog, and the layer still ends at 3.
  expect(editor.state.view.layers[0].outPoint).toBe(3);
  await page.getByRole('button', { name: 'Применить' }).click();
  expect(editor.state.view.layers[0]).toMatchObject({ outPoint: 1, exclusiveEnd: true });
  // The playhead stands on the new end: clamped between the layer's start and 1, the time 1 stays
  // 1, so the sheet doesn't seek.
  expect(editor.state).toMatchObject({ time: 1, openSheet: null });
});

test('a group is played faster from where its layers begin to show', async () => {
  const editor = await open('layerTiming', ({ layers, store }) => {
    layers.trimSelectedLayer('in');
    store.setState({ selectedLayerIds: ['a'] });
    layers.groupSelectedLayers();
  });
  await page.getByRole('button', { name: '2×' }).click();
  await page.getByRole('button', { name: 'Применить' }).click();
  // The trimmed layer shows from 1 to 3. At double rate these two units of time last one, so the
  // group ends at 2, and its source goes on from 1.
  expect(editor.state.view.layers[0]).toMatchObject({ inPoint: 1, outPoint: 2, sourceTime: { offset: 1, rate: 2 } });
});

test('a group that is trimmed on the right keeps its start, also where its layers begin to show later', async () => {
  const editor = await open('layerTiming', ({ layers, playback, store }) => {
    layers.trimSelectedLayer('in');
    store.setState({ selectedLayerIds: ['a'] });
    layers.groupSelectedLayers();
    playback.seekTime(2);
  });
  await page.getByRole('button', { name: 'Обрезать справа' }).click();
  await page.getByRole('button', { name: 'Применить' }).click();
  // The layer inside begins at 1, but the group itself starts at 0. Trimming at 2 must move the
  // end alone and not pull the start to 1.
  expect(editor.state.view.layers[0]).toMatchObject({ inPoint: 0, outPoint: 2 });
});

test('a layer pushed beyond the end of the film and then trimmed on the right leaves as a whole', async () => {
  const editor = await open('layerTiming', ({ layers, playback }) => {
    layers.applyMotionPresetToLayer('fade-out', {});
    layers.dragLayerTime('a', 'whole', 0.5, true);
    playback.seekTime(1);
  });
  await page.getByRole('button', { name: 'Обрезать справа' }).click();
  await page.getByRole('button', { name: 'Применить' }).click();
  // The fade-out has to move along with the new end: its last key stands at 1, where the layer is
  // cut, and is fully transparent.
  expect(editor.state.view.layers[0].tracks.opacity?.at(-1)).toMatchObject({ time: 1, value: 0 });
});

test('the timing of a layer that changes meanwhile is closed', async () => {
  const editor = await open('layerTiming');
  // The edit puts a new object in place of the layer. In a project that is not shared the sheet
  // compares layers by identity, so even a new name closes it.
  editor.document.edit({
    label: 'Изменение слоя',
    change: changeLayer('a', (layer) => ({ ...layer, name: 'Другой' })),
  });
  await expect.poll(() => editor.state.openSheet).toBeNull();
});
