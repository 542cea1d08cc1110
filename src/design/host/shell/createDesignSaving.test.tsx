/*
 * Browser tests of when a design is saved and with what: after edits, during typing, on leaving,
 * when the page is hidden, and around failures. They open the shell with mocked host callbacks,
 * act through the interface, and parse the bytes given to onSave back into a graph where the
 * contents matter. The function handed to registerFlush makes the design finish what is under way
 * and save; the tests about another window call it with true.
 */
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { parseDesignBytes, serializeDesign } from '#design/formats';
import { SceneGraph } from '#design/scene';
import { loadDesignParts } from '../testing/loadDesignParts';
import { button, designTitle, openDesignShell, patiently } from '../testing/openDesignShell';
import type { FlushDesign } from './DesignShellState';

beforeAll(loadDesignParts, 120_000);

test('what is changed is saved once, without taking the focus, and again after a failure', async () => {
  const { onSave, onClose } = await openDesignShell();
  await expect.element(designTitle).toBeEnabled();
  expect(onSave).not.toHaveBeenCalled();
  onSave.mockRejectedValueOnce(new Error('QuotaExceededError'));
  await designTitle.fill('Вывеска');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Не удалось сохранить дизайн.');
  await expect.element(designTitle).toHaveFocus();
  await button('Повторить сохранение').click();
  await expect.element(page.getByText('Сохранено')).toBeVisible();
  await button('Назад к дизайнам').click();
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled(), patiently);
  // Two entries: the failed attempt and its repetition. Going back to the designs adds no third,
  // since nothing has changed after the successful save.
  expect(onSave.mock.calls.map(([, name]) => name)).toEqual(['Вывеска', 'Вывеска']);
  expect((await parseDesignBytes(onSave.mock.calls[1][0])).nodes.size).toBe(4);
});

test('a design is saved also while somebody types without a rest', async () => {
  const { onSave } = await openDesignShell();
  await expect.element(designTitle).toBeEnabled();
  // Only a second save ends the loop, so saving that waited for a pause in typing would run into
  // the test's timeout. The title grows by a letter each round, which makes each fill a real
  // change.
  for (let letters = 1; onSave.mock.calls.length < 2; letters++) await designTitle.fill('Я'.repeat(letters));
});

test('a page that is laid out anew when it shows isn’t saved for that', async () => {
  const graph = new SceneGraph();
  const { id: pageId } = graph.addPage('Вторая');
  const row = graph.createNode('FRAME', pageId, { name: 'Ряд', layoutMode: 'HORIZONTAL', width: 300, height: 100 });
  // The tile is stored at x 70, but a horizontal row without padding puts its first child at 0.
  // Showing the page therefore moves it without any edit by the user.
  graph.createNode('RECTANGLE', row.id, { name: 'Плитка', x: 70, width: 50, height: 50 });
  const bytes = await serializeDesign(graph);
  const { onSave } = await openDesignShell({ document: { id: 'a', title: '', createdAt: '', updatedAt: '', bytes } });
  await button('Вторая').click();
  await button('Плитка').click();
  await expect.element(page.getByRole('spinbutton', { name: 'X', exact: true })).toHaveValue('0');
  await expect.element(page.getByText('Сохранено')).toBeVisible();
  expect(onSave).not.toHaveBeenCalled();
});

test('the very first press in a panel counts and is saved', async () => {
  const hide = () => document.querySelector<HTMLElement>('[aria-label^="Скрыть / показать"]');
  // Tries at each change of the DOM, so the press lands as soon as the button is there. It stops
  // after one press, because a second would toggle the layer back.
  const early = new MutationObserver(() => {
    hide()?.click();
    if (hide()) early.disconnect();
  });
  early.observe(document.body, { subtree: true, childList: true });
  onTestFinished(() => early.disconnect());
  const { onSave } = await openDesignShell();
  await vi.waitFor(() => expect(hide()?.ariaPressed).toBe('true'), patiently);
  await vi.waitFor(() => expect(onSave).toHaveBeenCalled(), patiently);
});

test('what is still being typed is saved, too', async () => {
  const { onSave } = await openDesignShell();
  await button('Карточка').click();
  const name = page.getByRole('textbox', { name: 'Название слоя' });
  await name.fill('Витрина');
  // The name is neither confirmed nor left before the shortcut, so the saved bytes contain it only
  // if saving takes over the pending text. The last check makes sure that the field still has the
  // focus afterwards.
  await userEvent.keyboard('{Control>}s{/Control}');
  await vi.waitFor(() => expect(onSave).toHaveBeenCalled(), patiently);
  const graph = await parseDesignBytes(onSave.mock.calls[0][0]);
  expect([...graph.getAllNodes()].map((node) => node.name)).toContain('Витрина');
  await expect.element(name).toHaveFocus();
});

/** Phones may end the page then. */
async function hidePage(): Promise<void> {
  // Dispatching is synchronous, so listeners see a hidden page during the event, and the real
  // value is back right after it.
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  hidden.mockRestore();
}

test.each<[string, (flush: FlushDesign) => Promise<void>]>([
  ['somebody leaves', (flush) => flush()],
  ['the page is hidden', hidePage],
])('the pen’s path loses its last point by the button, and is kept as a layer when %s', async (_, leave) => {
  const { onSave, registerFlush } = await openDesignShell();
  await expect.element(designTitle).toBeEnabled();
  await userEvent.keyboard('p');
  // Three clicks set three points and undo takes one, hence the two vertices expected below.
  // Nothing finishes the line explicitly: leaving has to turn the pen's path into a VECTOR layer.
  for (const x of [100, 200, 300]) await page.getByLabelText('Холст дизайна').click({ position: { x, y: 300 } });
  await page.getByRole('button', { name: 'Отменить действие' }).click();
  await leave(registerFlush.mock.lastCall?.[0]);
  await vi.waitFor(() => expect(onSave).toHaveBeenCalled(), patiently);
  const graph = await parseDesignBytes(onSave.mock.lastCall?.[0] ?? new Uint8Array());
  const path = [...graph.getAllNodes()].find(({ type }) => type === 'VECTOR');
  expect(path?.vectorNetwork?.vertices).toHaveLength(2);
});

test('a shape that is being drawn is done before another window’s state of the design may come', async () => {
  const { onSave, registerFlush } = await openDesignShell();
  await expect.element(designTitle).toBeEnabled();
  await userEvent.keyboard('r');
  const canvas = page.getByLabelText('Холст дизайна').element();
  // Events are dispatched one by one because a click would press and release in one go, while this
  // test needs a drag that stays open in between.
  const point = (type: string, x: number) =>
    canvas.dispatchEvent(
      new PointerEvent(type, { clientX: x, clientY: 500, pointerId: 1, isPrimary: true, buttons: 1, bubbles: true }),
    );
  point('pointerdown', 500);
  point('pointermove', 600);
  // Not awaited here, since it is meant to stay pending until the pointer is released below.
  const flushed = registerFlush.mock.lastCall?.[0](true);
  // Gives a flush that doesn't wait for the drawing time to save, so that the check after it can
  // fail.
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(onSave).not.toHaveBeenCalled();
  point('pointerup', 600);
  await flushed;
  const graph = await parseDesignBytes(onSave.mock.lastCall?.[0] ?? new Uint8Array());
  // One rectangle is in the design from the start; the second is the one just drawn.
  expect([...graph.getAllNodes()].filter(({ type }) => type === 'RECTANGLE')).toHaveLength(2);
});

test('new names that somebody types are given before another window’s state of the design may come', async () => {
  const { onSave, registerFlush } = await openDesignShell();
  await button('Карточка').click();
  await userEvent.keyboard('{F2}');
  const name = page.getByRole('textbox', { name: 'Новое название' });
  await name.fill('Витрина');
  // Starts while the name field is still open, and Enter follows only then. The result must hold
  // the new name although the flush was asked for first.
  const flushed = registerFlush.mock.lastCall?.[0](true);
  await userEvent.keyboard('{Enter}');
  await flushed;
  const graph = await parseDesignBytes(onSave.mock.lastCall?.[0] ?? new Uint8Array());
  expect([...graph.getAllNodes()].map((node) => node.name)).toContain('Витрина');
});

test('whoever saves by keys goes on working meanwhile', async () => {
  // This promise never settles, so the save stays under way until the test ends, and both
  // duplicating and deleting have to work meanwhile.
  const onSave = vi.fn(() => new Promise<string>(() => {}));
  await openDesignShell({ onSave });
  await button('Карточка').click();
  await userEvent.keyboard('{Control>}d{/Control}{Control>}s{/Control}');
  await vi.waitFor(() => expect(onSave).toHaveBeenCalled(), patiently);
  // Counting starts at 0, so this is the second match: the copy.
  await expect.element(button('Карточка').nth(1)).toBeVisible();
  await userEvent.keyboard('{Delete}');
  await expect.element(button('Карточка').nth(1)).not.toBeInTheDocument();
});

test('on a full device a design can still be taken out as a file', async () => {
  // Stands in for the click on a link, so no real download begins. The mock's context is the
  // anchor itself, from which the file name is read below.
  const download = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  await openDesignShell({ onSave: () => Promise.reject(new Error('На устройстве закончилось место.')) });
  await designTitle.fill('Вывеска');
  await button('Импорт и экспорт').click();
  await page.getByRole('menuitem', { name: '.fig' }).click();
  await vi.waitFor(() => expect(download).toHaveBeenCalled(), patiently);
  expect(download.mock.contexts[0]).toMatchObject({ download: 'Вывеска.fig' });
  download.mockRestore();
});

test('what is put aside for a page that may end is done with once a later save has it, also after one that failed', async () => {
  const onPageEnd = vi.fn<(work: unknown, saving?: Promise<unknown>) => void>();
  const { onSave } = await openDesignShell({ onPageEnd });
  await expect.element(designTitle).toBeEnabled();
  onSave.mockRejectedValueOnce(new Error('QuotaExceededError'));
  await designTitle.fill('Вывеска');
  window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  // The second argument is the promise that tells when the work put aside is no longer needed. It
  // has to outlast the rejected first save: awaited after the retry, it must neither throw nor
  // hang.
  const [, saving] = onPageEnd.mock.calls[0];
  await expect.element(page.getByRole('alert')).toHaveTextContent('Не удалось сохранить дизайн.');
  await button('Повторить сохранение').click();
  await saving;
  expect(onSave).toHaveBeenCalledTimes(2);
});
