/*
 * Runs the rendered editor in a real browser page against a fake host shell. The editor's reports
 * arrive in the updateChrome mock, and send answers with window events as a shell would. An event
 * repeats the scopeID of the latest report, so a test waits for a report before it sends a
 * command.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { renderEditor } from '../../testing/renderEditor';

type Report = Record<string, unknown>;

const updateChrome = vi.fn<(state: Report) => void>();
/**
 * Undefined until the editor has reported once, which is why the tests poll it.
 */
const reported = () => updateChrome.mock.lastCall?.[0];

beforeEach(async () => {
  updateChrome.mockClear();
  // Made anew for each test, so a capability that one test adds doesn't reach the next.
  Object.assign(window, { BrindlarcNative: { platform: 'ios', capabilities: { nativeChrome: 1 }, updateChrome } });
  await page.viewport(390, 844);
});
afterEach(() => Reflect.deleteProperty(window, 'BrindlarcNative'));

function send(action: string): void {
  const detail = { version: 1, scopeID: reported()?.scopeID, action };
  window.dispatchEvent(new CustomEvent('brindlarc-chrome-action', { detail }));
}

test('a host shell draws the bars and knows where its playback controls belong', async () => {
  const { screen } = await renderEditor();
  await expect.poll(reported).toMatchObject({
    screen: 'editor',
    title: 'Проба',
    activeTool: 'movement',
    playbackVisible: true,
    playbackFrame: { height: 56 },
  });
  expect(screen.getByRole('toolbar', { name: 'Инструменты редактора' }).elements()).toHaveLength(0);
  expect(screen.getByRole('button', { name: 'Воспроизвести' }).elements()).toHaveLength(0);
  send('tool.pen');
  await expect.poll(reported).toMatchObject({ activeTool: 'pen', playbackVisible: false, playbackFrame: null });
});

test('commands of the shell take back and repeat edits', async () => {
  const { screen, project } = await renderEditor();
  await screen.getByText('b', { exact: true }).click();
  send('editor.layers');
  await screen.getByRole('button', { name: 'Скрыть b' }).click();
  await expect.poll(reported).toMatchObject({ canUndo: true });
  // The shell's previous and next commands stand for undo and redo here, so they change the
  // layer's visibility and not the playhead.
  send('playback.previous');
  expect(project().layers[1].visible).toBe(true);
  await expect.poll(reported).toMatchObject({ canRedo: true });
  send('playback.next');
  expect(project().layers[1].visible).toBe(false);
});

test('what the shell’s header can’t tell stands in the middle above the canvas', async () => {
  Object.assign(window.BrindlarcNative?.capabilities ?? {}, { workspaceSettings: 1 });
  // Saving fails with an error marked localSaved, which leads to the status about the device
  // expected below.
  const onlyOnDevice = Object.assign(new Error('The cloud is away.'), { localSaved: true });
  const { screen } = await renderEditor(undefined, () => Promise.reject(onlyOnDevice));
  const status = screen.getByText('На устройстве · облако недоступно');
  await expect.element(status).toBeVisible();
  const { left, right } = status.element().getBoundingClientRect();
  // Half of the viewport's width of 390. With 0 digits the middle may be off by less than half a
  // pixel.
  expect((left + right) / 2).toBeCloseTo(195, 0);
});
