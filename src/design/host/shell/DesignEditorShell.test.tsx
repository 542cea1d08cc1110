import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import type { AnimationProject } from '#animation/document';
import { parseDesignBytes, serializeDesign } from '#design/formats';
import { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadDesignParts } from '../testing/loadDesignParts';
import { DesignEditorShell } from './DesignEditorShell';
import type { DesignShellHost } from './DesignShellState';

/** Saving and drawing take long on a machine that is busy with something else. */
const patiently = 25_000;

beforeAll(loadDesignParts, 120_000);

/** A design with one red card on a frame. */
async function designBytes(): Promise<Uint8Array> {
  const graph = new SceneGraph();
  const [{ id }] = graph.getPages();
  const frame = graph.createNode('FRAME', id, { name: 'Экран', width: 200, height: 100, fills: [solid(1, 1, 1)] });
  graph.createNode('RECTANGLE', frame.id, {
    name: 'Карточка',
    x: 20,
    y: 20,
    width: 60,
    height: 40,
    fills: [solid(1, 0, 0)],
  });
  return serializeDesign(graph);
}

/** As on a desktop, with the layers beside the canvas. */
async function openEditor(change: Partial<DesignShellHost> = {}) {
  await page.viewport(1200, 800);
  const host = {
    document: { id: 'a', title: 'Лого', createdAt: '', updatedAt: '', bytes: await designBytes() },
    isCurrent: () => true,
    onSave: vi.fn(async (_: Uint8Array, title: string) => title),
    onAnimate: vi.fn(async (_: AnimationProject) => {}),
    onClose: vi.fn(),
    registerFlush: vi.fn(),
    notify: vi.fn(),
  };
  await render(<DesignEditorShell {...host} {...change} />);
  return host;
}

const button = (name: string) => page.getByRole('button', { name, exact: true });
const title = page.getByRole('textbox', { name: 'Название дизайна' });

test('what is changed is saved once, without taking the focus, and again after a failure', async () => {
  const { onSave, onClose } = await openEditor();
  await expect.element(title).toBeEnabled();
  expect(onSave).not.toHaveBeenCalled();
  onSave.mockRejectedValueOnce(new Error('QuotaExceededError'));
  await title.fill('Вывеска');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Не удалось сохранить дизайн.');
  await expect.element(title).toHaveFocus();
  await button('Повторить сохранение').click();
  await expect.element(page.getByText('Сохранено')).toBeVisible();
  await button('Назад к дизайнам').click();
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled(), patiently);
  expect(onSave.mock.calls.map(([, name]) => name)).toEqual(['Вывеска', 'Вывеска']);
  expect((await parseDesignBytes(onSave.mock.calls[1][0])).nodes.size).toBe(4);
});

test('the very first press in a panel counts and is saved', async () => {
  const hide = () => document.querySelector<HTMLElement>('[aria-label="Скрыть / показать"]');
  const early = new MutationObserver(() => {
    hide()?.click();
    if (hide()) early.disconnect();
  });
  early.observe(document.body, { subtree: true, childList: true });
  onTestFinished(() => early.disconnect());
  const { onSave } = await openEditor();
  await vi.waitFor(() => expect(hide()?.ariaPressed).toBe('true'), patiently);
  await vi.waitFor(() => expect(onSave).toHaveBeenCalled(), patiently);
});

test('the chosen frame becomes an animation of real layers', async () => {
  const { onAnimate } = await openEditor();
  await button('Экран').click();
  await button('Анимировать').click();
  await vi.waitFor(() => expect(onAnimate).toHaveBeenCalled(), patiently);
  const [[project]] = onAnimate.mock.calls;
  expect(project).toMatchObject({ title: 'Лого', width: 200, height: 100, background: 'transparent' });
  expect(project.layers.map(({ fill }) => fill)).toContain('#ff0000');
});

test('the picture of a design comes too late once another one is open', async () => {
  const onPicture = vi.fn();
  let isOpen = true;
  const { registerFlush } = await openEditor({ onPicture, isCurrent: () => isOpen });
  await expect.element(title).toBeEnabled();
  const [[leave]] = registerFlush.mock.calls;
  const left = leave();
  isOpen = false;
  await left;
  expect(onPicture).not.toHaveBeenCalled();
});

test('whoever comes back from the animation of a page is on that page', async () => {
  const graph = await parseDesignBytes(await designBytes());
  graph.createNode('ELLIPSE', graph.addPage('Вторая').id, { name: 'Солнце', fills: [solid(1, 1, 0)] });
  const document = { id: 'two', title: '', createdAt: '', updatedAt: '', bytes: await serializeDesign(graph) };
  const { onAnimate } = await openEditor({ document });
  await button('Вторая').click();
  await button('Солнце').click();
  await button('Анимировать').click();
  await vi.waitFor(() => expect(onAnimate).toHaveBeenCalled(), patiently);
  await cleanup();
  await openEditor({ document });
  await expect.element(button('Солнце')).toBeVisible();
  await cleanup();
  // Opened for its own sake, a design begins with its first page.
  await openEditor({ document });
  await expect.element(button('Экран')).toBeVisible();
});

test('what is still being typed is saved, too', async () => {
  const { onSave } = await openEditor();
  await button('Карточка').click();
  const name = page.getByRole('textbox', { name: 'Название слоя' });
  await name.fill('Витрина');
  await userEvent.keyboard('{Control>}s{/Control}');
  await vi.waitFor(() => expect(onSave).toHaveBeenCalled(), patiently);
  const graph = await parseDesignBytes(onSave.mock.calls[0][0]);
  expect([...graph.getAllNodes()].map((node) => node.name)).toContain('Витрина');
  await expect.element(name).toHaveFocus();
});

test('whoever saves by keys goes on working meanwhile', async () => {
  const onSave = vi.fn(() => new Promise<string>(() => {}));
  await openEditor({ onSave });
  await button('Карточка').click();
  await userEvent.keyboard('{Control>}d{/Control}{Control>}s{/Control}');
  await vi.waitFor(() => expect(onSave).toHaveBeenCalled(), patiently);
  await expect.element(button('Карточка').nth(1)).toBeVisible();
  await userEvent.keyboard('{Delete}');
  await expect.element(button('Карточка').nth(1)).not.toBeInTheDocument();
});

test('the very first move by an arrow key can be taken back at once', async () => {
  await openEditor();
  await button('Карточка').click();
  page.getByLabelText('Холст дизайна').element().focus();
  await userEvent.keyboard('{ArrowRight}{Control>}z{/Control}');
  await expect.element(page.getByRole('button', { name: 'Повторить действие' })).toBeEnabled();
});

test('bytes that hold no design say so, and can be tried again', async () => {
  const document = { id: 'a', title: 'Лого', createdAt: '', updatedAt: '', bytes: new Uint8Array(20) };
  await openEditor({ document });
  await expect.element(page.getByRole('alert')).toBeVisible();
  await expect.element(button('Повторить')).toBeVisible();
});

test('an empty design begins with a frame, and takes a drawing from a file', async () => {
  const bytes = await serializeDesign(new SceneGraph());
  const { onSave } = await openEditor({ document: { id: 'a', title: '', createdAt: '', updatedAt: '', bytes } });
  await expect.element(button('Создать фрейм 512 × 512')).toBeVisible();
  await expect.element(button('Фрейм (F)')).toHaveAttribute('aria-pressed', 'true');
  await userEvent.keyboard('r');
  await expect.element(button('Прямоугольник (R)')).toHaveAttribute('aria-pressed', 'true');
  await userEvent.tab();
  expect(document.activeElement).not.toBe(document.body);
  await button('Создать фрейм 512 × 512').click();
  await expect.element(page.getByLabelText('Холст дизайна')).toHaveFocus();
  const drawing = '<svg xmlns="http://www.w3.org/2000/svg"><rect width="40" height="40" fill="red"/></svg>';
  await userEvent.upload(page.getByLabelText('Добавить изображение / SVG'), new File([drawing], 'a.svg'));
  await expect.element(button('Vector')).toBeVisible();
  await expect.element(page.getByText('Сохранено')).toBeVisible();
  const graph = await parseDesignBytes(onSave.mock.lastCall?.[0] ?? bytes);
  expect([...graph.getAllNodes()].map(({ width }) => width)).toEqual(expect.arrayContaining([512, 40]));
});

test('a .fig that is dropped on the canvas opens as a design of its own, and a busy editor says when to come back', async () => {
  let finish = () => {};
  const onOpenFiles = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)));
  const { notify } = await openEditor({ onOpenFiles });
  await expect.element(title).toBeEnabled();
  const canvas = page.getByLabelText('Холст дизайна').element();
  const drag = (type: string, file: File) => {
    const dataTransfer = new DataTransfer();
    dataTransfer.items.add(file);
    canvas.dispatchEvent(new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer }));
  };
  const design = new File(['design'], 'Меню.FIG');
  drag('drop', design);
  await vi.waitFor(() => expect(onOpenFiles).toHaveBeenCalledWith(design), patiently);
  drag('dragover', design);
  await vi.waitFor(
    () => expect(notify).toHaveBeenCalledWith(expect.stringContaining('Перетащите файлы снова')),
    patiently,
  );
  finish();
});

test('on a full device a design can still be taken out as a file', async () => {
  const download = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  await openEditor({ onSave: () => Promise.reject(new Error('На устройстве закончилось место.')) });
  await title.fill('Вывеска');
  await button('Импорт и экспорт').click();
  await page.getByRole('menuitem', { name: '.fig' }).click();
  await vi.waitFor(() => expect(download).toHaveBeenCalled(), patiently);
  expect(download.mock.contexts[0]).toMatchObject({ download: 'Вывеска.fig' });
  download.mockRestore();
});

test('what another window has saved shows where the user was', async () => {
  const document_ = { id: 'a', title: 'Лого', createdAt: '', updatedAt: '', bytes: await designBytes() };
  const host = { isCurrent: () => true, onSave: vi.fn(), onAnimate: vi.fn(), onClose: vi.fn(), registerFlush: vi.fn() };
  const shellFor = (bytes: Uint8Array) => (
    <DesignEditorShell {...host} notify={vi.fn()} document={{ ...document_, bytes }} />
  );
  await page.viewport(1200, 800);
  const { rerender } = await render(shellFor(document_.bytes));
  await expect.element(title).toBeEnabled();
  const board = page.getByLabelText('Холст дизайна');
  const redPixels = async () => {
    const base64 = await board.screenshot({ save: false });
    const picture = await createImageBitmap(await (await fetch(`data:image/png;base64,${base64}`)).blob());
    const brush = new OffscreenCanvas(picture.width, picture.height).getContext('2d');
    brush?.drawImage(picture, 0, 0);
    const { data = [] } = brush?.getImageData(0, 0, picture.width, picture.height) ?? {};
    let count = 0;
    for (let k = 0; k < data.length; k += 4) if (data[k] > 250 && data[k + 1] < 5 && data[k + 2] < 5) count++;
    return count;
  };
  await expect.poll(redPixels).toBeGreaterThan(0);
  const before = await redPixels();
  await page.getByRole('button', { name: /^Увеличить/ }).click();
  await expect.poll(redPixels).toBeGreaterThan(1.4 * before);
  const larger = await redPixels();
  await rerender(shellFor(await designBytes()));
  await expect.element(title).toBeDisabled();
  await expect.element(title).toBeEnabled();
  await expect.poll(redPixels).toBe(larger);
});
