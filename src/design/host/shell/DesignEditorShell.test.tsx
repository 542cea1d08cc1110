/*
 * Drives the editor shell in a real browser by clicks, keys and synthetic events, and checks what
 * the page then shows, announces, saves or stores. Most tests open it through `openDesignShell`,
 * whose mocks stand for the host, and find things by their Russian labels. Since the interface
 * answers asynchronously, expectations are mostly polled. `placesLeft` and the session storage
 * outlive a single shell, so tests that depend on them clear them or close the shell themselves.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { withPngNotes } from '#basics';
import { parseDesignBytes, serializeDesign } from '#design/formats';
import { createFigFile, createFigRecords, layer } from '#design/formats/testing';
import { SceneGraph } from '#design/scene';
import { keepDesignPicture } from '../designs/designPictures';
import { readPictureAhead } from '../designs/useDesignPicture';
import { loadDesignParts } from '../testing/loadDesignParts';
import { button, designBytes, designTitle, openDesignShell, patiently } from '../testing/openDesignShell';
import { DesignEditorShell } from './DesignEditorShell';
import { placesLeft } from './placesLeft';

// The parts are loaded once, with two minutes to do so, which keeps that time out of the first
// test's own limit.
beforeAll(loadDesignParts, 120_000);

test('the very first move by an arrow key can be taken back at once', async () => {
  await openDesignShell();
  await button('Карточка').click();
  page.getByLabelText('Холст дизайна').element().focus();
  // Both steps go in one call, with no wait between them. Redo is enabled only if the undo found
  // the move.
  await userEvent.keyboard('{ArrowRight}{Control>}z{/Control}');
  await expect.element(page.getByRole('button', { name: 'Повторить действие' })).toBeEnabled();
});

/** What those hear who don't see the canvas, from now on. */
function listenToReports(): readonly string[] {
  page.getByLabelText('Холст дизайна').element().focus();
  const said: string[] = [];
  const report = document.querySelector('[aria-live="polite"]');
  // Only replaced children count, not a text node edited in place. That is how two equal reports
  // in a row become two entries.
  new MutationObserver(() => said.push(report?.textContent ?? '')).observe(report ?? document, { childList: true });
  return said;
}

test('those who hear the page are told what came and went, each time anew', async () => {
  await openDesignShell();
  await button('Карточка').click();
  const said = listenToReports();
  // Five steps for five reports: duplicate, delete, undo twice, and redo while Control is still
  // held.
  await userEvent.keyboard('{Control>}d{/Control}{Delete}{Control>}zz{Shift>}z{/Shift}{/Control}');
  await expect.poll(() => said).toEqual(['Добавлено: Карточка', 'Удалено', 'Отменено', 'Отменено', 'Возвращено']);
});

test('Ctrl+D duplicates a layer with the number that is being typed', async () => {
  await openDesignShell();
  await button('Карточка').click();
  const width = page.getByLabelText('Ширина', { exact: true });
  await userEvent.click(width);
  // No Enter or blur comes between the number and Ctrl+D, so the duplicate itself has to take in
  // the 77 first.
  await userEvent.keyboard('77{Control>}d{/Control}');
  // `nth` counts from zero: this is the second row of that name, the copy.
  await expect.element(button('Карточка').nth(1)).toBeVisible();
  await expect.element(width).toHaveValue('77');
});

test('layers that came with their page aren’t told as added by the next step', async () => {
  const graph = new SceneGraph();
  // The poster lies on a second page, which is not the one the design opens with.
  graph.createNode('FRAME', graph.addPage('Плакаты').id, { name: 'Плакат', width: 100, height: 40 });
  await openDesignShell({
    document: { id: 'a', title: 'Лого', createdAt: '', updatedAt: '', bytes: await serializeDesign(graph) },
  });
  await button('Плакаты').click();
  await button('Плакат').click();
  // Listening begins after the page and the layer were chosen, so the list holds only what the
  // move and its undo cause. A report of added layers would make it longer than the one entry
  // expected.
  const said = listenToReports();
  await userEvent.keyboard('{ArrowRight}{Control>}z{/Control}');
  await expect.poll(() => said).toEqual(['Отменено']);
});

test('whoever pressed a button with the mouse goes on with the keys of the canvas', async () => {
  await openDesignShell();
  await button('Экран').click();
  // Enter goes from the selected frame to the layer in it, and Shift+Enter goes back to the
  // parent. The selection thus shows whether the canvas got the key.
  await userEvent.keyboard('{Enter}');
  await expect.element(button('Карточка')).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('button', { name: 'Импорт и экспорт' }).click();
  // Escape closes the menu that the mouse opened. The next key reaches the canvas only if the
  // focus has returned there.
  await userEvent.keyboard('{Escape}{Shift>}{Enter}{/Shift}');
  await expect.element(button('Экран')).toHaveAttribute('aria-pressed', 'true');
});

// The presses are functions because the editor they act on is opened only within the test.
test.each([
  ['in the list', () => button('Экран').click({ button: 'right' })],
  ['on the canvas', () => page.getByLabelText('Холст дизайна').click({ button: 'right', position: { x: 40, y: 300 } })],
])('a right press %s keeps what was being typed into the properties', async (_, press) => {
  await openDesignShell();
  await button('Карточка').click();
  // `fill` leaves the text in the field without Enter, so the right press is what has to keep it.
  await page.getByRole('textbox', { name: 'Название слоя' }).fill('Знак');
  await press();
  await expect.element(button('Знак')).toBeVisible();
});

test('whoever copies right after an edit and pastes twice at once has both copies', async () => {
  await openDesignShell();
  await button('Карточка').click();
  page.getByLabelText('Холст дизайна').element().focus();
  // Copy and both pastes follow the move under one held Control, without waiting for each other.
  // The third row, `nth(2)`, exists only if neither paste was dropped: the original and two
  // copies.
  await userEvent.keyboard('{ArrowRight}{Control>}cvv{/Control}');
  await expect.element(button('Карточка').nth(2)).toBeVisible();
});

test('Ctrl+V takes what the browser hands over with it, and doesn’t ask for the clipboard', async () => {
  // The spy lets the real method through and only records whether it was called.
  const asked = vi.spyOn(navigator.clipboard, 'read');
  await openDesignShell();
  await button('Карточка').click();
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', 'Привет');
  // An own property hides the getter of the prototype, so the text is there although no type is
  // listed.
  Object.defineProperty(clipboardData, 'types', { value: [] }); // as WebKit has it on Linux
  const paste = () => new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
  // A field keeps it.
  designTitle.element().focus();
  // `dispatchEvent` returns true when nobody has prevented the default, so here the paste is left
  // to the browser.
  expect(document.activeElement?.dispatchEvent(paste())).toBe(true);
  page.getByLabelText('Холст дизайна').element().focus();
  // False means that the default was prevented: on the canvas the editor takes the paste itself.
  expect(document.activeElement?.dispatchEvent(paste())).toBe(false);
  await expect.element(button('Привет')).toBeVisible();
  // Exactly one layer also proves that the paste into the title field made none.
  expect(button('Привет').elements()).toHaveLength(1);
  expect(asked).not.toHaveBeenCalled();
  asked.mockRestore();
});

test('whoever picked a colour or typed a value with the mouse at hand goes on with the keys of the canvas', async () => {
  await openDesignShell();
  await button('Экран').click();
  await page.getByLabelText('Цвет', { exact: true }).fill('#203040');
  // The colour was set without a closing key, so this Enter already counts for the canvas and
  // selects the inner layer.
  await userEvent.keyboard('{Enter}');
  await expect.element(button('Карточка')).toHaveAttribute('aria-pressed', 'true');
  await page.getByLabelText('Ширина', { exact: true }).click();
  // The first Enter ends the number. Shift+Enter then belongs to the canvas and selects the
  // parent.
  await userEvent.keyboard('50{Enter}{Shift>}{Enter}{/Shift}');
  await expect.element(button('Экран')).toHaveAttribute('aria-pressed', 'true');
  await designTitle.click();
  // One Enter ends the title, the second goes to the canvas.
  await userEvent.keyboard('Вход{Enter}{Enter}');
  await expect.element(designTitle).toHaveValue('Вход');
  await expect.element(button('Карточка')).toHaveAttribute('aria-pressed', 'true');
});

// The second case can be worked out by hand: with zoom 1 and pan (300, 100), the noted corner
// (-100, 200) shows at -100 + 300 = 200 and 200 + 100 = 300. The first case notes no place, and
// the picture is expected in the middle.
test.each([
  ['in the middle', undefined, undefined],
  ['at the place of what was pictured, though more has come since', { x: -100, y: 200 }, { x: 200, y: 300 }],
])('a design that opens shows its picture where the canvas will have it: %s', async (_, notedPlace, shownPlace) => {
  // Two pixels for 200 × 100 of the canvas.
  const png = 'iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAYAAAD0In+KAAAAD0lEQVR4nGNgYGD4D8UMABD7Af8CfnLVAAAAAElFTkSuQmCC';
  const bytes = Uint8Array.from(atob(png), (letter) => letter.charCodeAt(0));
  const notes = { scale: 0.01, ground: [255, 255, 255], place: notedPlace } as const;
  await keepDesignPicture('a', 'guest', withPngNotes(bytes, notes));
  await readPictureAhead('a', 'guest');
  // These bounds are 900 × 100, wider than the 200 × 100 of the picture. If the picture were
  // stretched over them, the check of its size would fail.
  const pictured = { minX: -100, minY: 200, maxX: 800, maxY: 300 };
  if (shownPlace) placesLeft.set('a', { pageIndex: 0, view: { zoom: 1, panX: 300, panY: 100 }, pictured });
  let place: DOMRect | undefined;
  const watch = new MutationObserver(() => {
    // The picture is gone once the editor is there, so its place is measured when it first turns
    // up, and `??=` keeps that first measurement.
    place ??= document.querySelector('[data-design-editor] img')?.getBoundingClientRect();
  });
  watch.observe(document.body, { childList: true, subtree: true });
  await openDesignShell({ scope: 'guest' });
  await expect.element(button('Карточка')).toBeVisible();
  watch.disconnect();
  // The map belongs to the module, and the place would otherwise reach later tests that open
  // design `a`.
  placesLeft.clear();
  const board = page.getByLabelText('Холст дизайна').element().getBoundingClientRect();
  // If no picture was seen, the zeros fail the check of the size instead of throwing here.
  const { left = 0, top = 0, width = 0, height = 0 } = place ?? {};
  expect([width, height].map(Math.round)).toEqual([200, 100]);
  // With 0 digits, `toBeCloseTo` allows a difference of less than half a pixel.
  expect(left - board.left).toBeCloseTo(shownPlace?.x ?? (board.width - width) / 2, 0);
  if (shownPlace) expect(top - board.top).toBeCloseTo(shownPlace.y, 0);
  expect(document.querySelector('[data-design-editor] img')).toBeNull();
});

test('bytes that hold no design say so, and can be tried again', async () => {
  // Twenty zero bytes, which hold nothing that could be read as a design.
  const document = { id: 'a', title: 'Лого', createdAt: '', updatedAt: '', bytes: new Uint8Array(20) };
  await openDesignShell({ document });
  await expect.element(page.getByRole('alert')).toBeVisible();
  await expect.element(button('Повторить')).toBeVisible();
});

test('an empty design begins with a frame, and takes a drawing from a file', async () => {
  const bytes = await serializeDesign(new SceneGraph());
  const { onSave } = await openDesignShell({ document: { id: 'a', title: '', createdAt: '', updatedAt: '', bytes } });
  await expect.element(button('Создать фрейм 512 × 512')).toBeVisible();
  await expect.element(button('Фрейм (F)')).toHaveAttribute('aria-pressed', 'true');
  // Nothing was clicked or focused before, so the shortcut has to work right after opening.
  await userEvent.keyboard('r');
  await expect.element(button('Прямоугольник (R)')).toHaveAttribute('aria-pressed', 'true');
  await userEvent.tab();
  // Tab must lead to some control; a focus left on the body would give users of the keyboard
  // nowhere to go on from.
  expect(document.activeElement).not.toBe(document.body);
  await button('Создать фрейм 512 × 512').click();
  await expect.element(page.getByLabelText('Холст дизайна')).toHaveFocus();
  const drawing = '<svg xmlns="http://www.w3.org/2000/svg"><rect width="40" height="40" fill="red"/></svg>';
  await userEvent.upload(page.getByLabelText('Добавить изображение / SVG'), new File([drawing], 'a.svg'));
  await expect.element(button('a')).toBeVisible();
  await expect.element(page.getByText('Сохранено')).toBeVisible();
  const graph = await parseDesignBytes(onSave.mock.lastCall?.[0] ?? bytes);
  // Other nodes may have any width. What counts is that the saved bytes hold both the frame of 512
  // and the drawing's rectangle of 40.
  expect([...graph.getAllNodes()].map(({ width }) => width)).toEqual(expect.arrayContaining([512, 40]));
});

test('a .fig that is dropped on the canvas opens as a design of its own, and a busy editor says when to come back', async () => {
  let finish = () => {};
  // The promise stays open until `finish` is called, which keeps the editor busy for the second
  // drag.
  const onOpenFiles = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)));
  const { notify } = await openDesignShell({ onOpenFiles });
  await expect.element(designTitle).toBeEnabled();
  const canvas = page.getByLabelText('Холст дизайна').element();
  const drag = (type: string, file: File) => {
    const dataTransfer = new DataTransfer();
    dataTransfer.items.add(file);
    canvas.dispatchEvent(new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer }));
  };
  // The extension is in capitals to show that its case doesn't matter.
  const design = new File(['design'], 'Меню.FIG');
  drag('drop', design);
  await vi.waitFor(() => expect(onOpenFiles).toHaveBeenCalledWith(design), patiently);
  // Dragging over the canvas is enough to be told to come back; no second drop is needed.
  drag('dragover', design);
  await vi.waitFor(
    () => expect(notify).toHaveBeenCalledWith(expect.stringContaining('Перетащите файлы снова')),
    patiently,
  );
  finish();
});

test('while the graphics card is away, the canvas’s place says why it is empty', async () => {
  await openDesignShell();
  await expect.element(designTitle).toBeEnabled();
  const canvas = page.getByLabelText('Холст дизайна').element();
  // Asking again for the same kind of context returns the one that the canvas already draws with,
  // so the extension takes away the editor's own context.
  const gl = canvas instanceof HTMLCanvasElement ? canvas.getContext('webgl2') : null;
  const card = gl?.getExtension('WEBGL_lose_context');
  card?.loseContext();
  const reason = page.getByText('Холст пуст, пока видеокарта недоступна.');
  await expect.element(reason).toBeVisible();
  card?.restoreContext();
  await expect.element(reason).not.toBeInTheDocument();
});

test('what another window has saved shows where the user was', async () => {
  const document_ = { id: 'a', title: 'Лого', createdAt: '', updatedAt: '', bytes: await designBytes() };
  // Made once and spread into both renders, so these callbacks keep their identity and can't be
  // what makes the editor start over.
  const host = { isCurrent: () => true, onSave: vi.fn(), onAnimate: vi.fn(), onClose: vi.fn(), registerFlush: vi.fn() };
  const shellFor = (bytes: Uint8Array) => (
    <DesignEditorShell {...host} notify={vi.fn()} document={{ ...document_, bytes }} />
  );
  // The size is fixed before the first render, since the pixel counts below are comparable only on
  // a board of the same size.
  await page.viewport(1200, 800);
  const { rerender } = await render(shellFor(document_.bytes));
  await expect.element(designTitle).toBeEnabled();
  const board = page.getByLabelText('Холст дизайна');
  // Counts nearly pure red pixels in a screenshot of the board, as a measure of how large the
  // design is drawn. The bounds leave out blended edges.
  const redPixels = async () => {
    const base64 = await board.screenshot({ save: false });
    const picture = await createImageBitmap(await (await fetch(`data:image/png;base64,${base64}`)).blob());
    const brush = new OffscreenCanvas(picture.width, picture.height).getContext('2d');
    brush?.drawImage(picture, 0, 0);
    const { data = [] } = brush?.getImageData(0, 0, picture.width, picture.height) ?? {};
    let count = 0;
    // Four values stand for one pixel, in the order red, green, blue, alpha.
    for (let k = 0; k < data.length; k += 4) if (data[k] > 250 && data[k + 1] < 5 && data[k + 2] < 5) count++;
    return count;
  };
  await expect.poll(redPixels).toBeGreaterThan(0);
  const before = await redPixels();
  await page.getByRole('button', { name: /^Увеличить/ }).click();
  // Area grows with the square of the zoom, so 1.4 times the pixels needs a zoom step of only
  // about 1.18.
  await expect.poll(redPixels).toBeGreaterThan(1.4 * before);
  const larger = await redPixels();
  await rerender(shellFor(await designBytes()));
  // The disabled title marks the change of designs. Without waiting for it, the next line would
  // pass on the old editor at once.
  await expect.element(designTitle).toBeDisabled();
  await expect.element(designTitle).toBeEnabled();
  // The count must be exactly that of the enlarged view. A design fitted anew would be drawn at
  // another size.
  await expect.poll(redPixels).toBe(larger);
});

test.each(['keeps', 'loses'])(
  'whoever is typing while another window’s state takes the place of the design goes on in it where a disabled field %s the focus',
  async (does) => {
    const host = await openDesignShell();
    await expect.element(designTitle).toBeEnabled();
    await designTitle.click();
    const field = designTitle.element() as HTMLInputElement;
    // Imitates browsers in which a field loses the focus once it is disabled, so both behaviours
    // are tested in the same browser.
    if (does === 'loses')
      new MutationObserver(() => field.disabled && field.blur()).observe(field, { attributes: true });
    const coming = { ...host.document, title: 'Знак', bytes: await designBytes() };
    // Calls the function that the shell registered last, with the state that is about to come,
    // before `follow` puts that state in place.
    await host.registerFlush.mock.lastCall?.[0](true, coming);
    await host.follow(coming);
    await expect.element(designTitle).toBeEnabled();
    // End puts the caret behind the title that has come, so the typed text is appended to it:
    // «Знак» becomes «Знак и печать».
    await userEvent.keyboard('{End} и печать');
    await expect.element(designTitle).toHaveValue('Знак и печать');
    await vi.waitFor(() => expect(host.onSave).toHaveBeenCalledWith(expect.anything(), 'Знак и печать'));
  },
);

test('what is selected, the tool in hand, and the panels with the caret stay as they are when another device’s state takes the place of the design', async () => {
  const host = await openDesignShell();
  await button('Карточка').click();
  await page.getByRole('button', { name: 'Эллипс (O)' }).click();
  const name = page.getByLabelText('Название слоя');
  await name.fill('Карта');
  // The window is made low so that the properties are longer than their panel and can be scrolled
  // at all.
  await page.viewport(1200, 400);
  const properties = () => name.element().closest('aside > div');
  properties()?.scrollTo(0, 30);
  const graph = await parseDesignBytes(host.document.bytes);
  // The additional frame is the sign that the other state has arrived; only then do the checks
  // below mean anything.
  graph.createNode('FRAME', graph.getPages()[0].id, { name: 'Новый' });
  const coming = { ...host.document, bytes: await serializeDesign(graph) };
  await host.follow(coming);
  await expect.element(button('Новый')).toBeVisible();
  await expect.element(button('Карточка')).toHaveAttribute('aria-pressed', 'true');
  await expect.element(page.getByRole('button', { name: 'Эллипс (O)' })).toHaveAttribute('aria-pressed', 'true');
  await expect.element(name).toHaveFocus();
  // The offset is the 30 set above, so the panel was neither rebuilt at its top nor scrolled by
  // the returning focus.
  expect(properties()?.scrollTop).toBe(30);
});

test('what was done can be taken back after another device’s edits have come, and these stay', async () => {
  const host = await openDesignShell();
  await button('Карточка').click();
  await page.getByLabelText('Название слоя').fill('Карта');
  // Choosing another layer ends the typing, which makes the new name a step of its own that can be
  // undone.
  await button('Экран').click();
  await vi.waitFor(() => expect(host.onSave).toHaveBeenCalled(), patiently);
  // Built from what was just saved, so the coming state has the new name as well as the additional
  // frame.
  const graph = await parseDesignBytes(new Uint8Array(host.onSave.mock.lastCall?.[0] ?? []));
  graph.createNode('FRAME', graph.getPages()[0].id, { name: 'Новый' });
  const coming = { ...host.document, bytes: await serializeDesign(graph) };
  await host.registerFlush.mock.lastCall?.[0](true, coming);
  await host.follow(coming);
  await expect.element(button('Новый')).toBeVisible();
  // The step was done before the other state came, so the history has to outlast the change of
  // designs.
  await page.getByRole('button', { name: /^Отменить/ }).click();
  await expect.element(button('Карточка')).toBeVisible();
  await page.getByRole('button', { name: /^Повторить/ }).click();
  await expect.element(button('Карта')).toBeVisible();
  await expect.element(button('Новый')).toBeVisible();
});

test('what can’t be read beside the open design is read once that has given way', async () => {
  const host = await openDesignShell();
  await expect.element(designTitle).toBeEnabled();
  const file = await designBytes();
  // As long as the real file but all zeros, so a first reading has nothing to find.
  const coming = { ...host.document, title: 'Знак', bytes: new Uint8Array(file.length) };
  await host.registerFlush.mock.lastCall?.[0](true, coming);
  // Fills the same array in place. The shell holds the same `coming` object as before, and now
  // reading it can succeed.
  coming.bytes.set(file);
  await host.follow(coming);
  await expect.element(designTitle).toHaveValue('Знак');
  await expect.element(designTitle).toBeEnabled();
});

// The last two numbers are shares of the board: 0 and 0.5 put the panel's corner at the left edge,
// halfway down; 0.5 and 0 put it at the top, halfway across.
test.each([
  ['below the board on a phone', 390, 844, 0, 0.5],
  ['also while its keyboard is open', 360, 420, 0, 0.5],
  ['beside the board on a phone that lies on its side', 667, 375, 0.5, 0],
  ['also on the largest one', 932, 430, 0.5, 0],
])('the properties lie %s', async (_, width, height, left, top) => {
  await openDesignShell();
  await page.viewport(width, height);
  await button('Свойства').click();
  const close = page.getByRole('button', { name: 'Закрыть панель' });
  const board = page.getByLabelText('Холст дизайна').element().getBoundingClientRect();
  const panel = () => close.element().closest('aside')?.getBoundingClientRect();
  // Polled, because the panel may not have its final place right after the press.
  await vi.waitFor(() => {
    expect(panel()?.left).toBeCloseTo(board.left + board.width * left, 0);
    expect(panel()?.top).toBeCloseTo(board.top + board.height * top, 0);
  });
  expect(close.element().getBoundingClientRect().right).toBeLessThan(width);
});

/**
 * The stored value is a list of pairs of id and place; a missing key reads as an empty list.
 */
const storedPlaces = () => JSON.parse(sessionStorage.getItem('frestovane-design-places') ?? '[]');

test.each([
  [
    'the hidden page',
    async () => {
      // Listeners run while `dispatchEvent` does, so the page needs to seem hidden only until the
      // next line.
      const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
      document.dispatchEvent(new Event('visibilitychange'));
      hidden.mockRestore();
    },
  ],
  ['the page without a word after a save', () => designTitle.fill('Вывеска')],
])('a phone that ends %s leaves the place in the design behind', async (_, act) => {
  await openDesignShell();
  await expect.element(button('Экран')).toBeVisible();
  await act();
  // Only the id and the page index are compared, as the view depends on the size of the window.
  await expect.poll(storedPlaces, { timeout: patiently }).toMatchObject([['a', { pageIndex: 0 }]]);
  // Once it is closed, it opens as a whole.
  await cleanup();
  expect(storedPlaces()).toEqual([]);
});

test('on a phone, a page that was chosen in the layers has all of the board once these are closed', async () => {
  const graph = new SceneGraph();
  const [{ id }] = graph.getPages();
  graph.createNode('FRAME', id, { name: 'Экран', width: 200, height: 100 });
  // At 1000 × 4000 on a narrow, high phone, the height limits the zoom: 844 / 4000 is about 0.21,
  // while 390 / 1000 is 0.39. The room that the closed panel gives back therefore shows in the
  // zoom.
  graph.createNode('FRAME', graph.addPage('Плакаты').id, { name: 'Плакат', width: 1000, height: 4000 });
  const bytes = await serializeDesign(graph);
  await openDesignShell({ document: { id: 'a', title: 'Лого', createdAt: '', updatedAt: '', bytes } });
  await page.viewport(390, 844);
  const zoom = () => {
    // The zoom has no label to read here, so leaving the page is simulated to make the shell store
    // its place, and the view is taken from that.
    window.dispatchEvent(new PageTransitionEvent('pagehide'));
    return storedPlaces()[0][1].view.zoom;
  };
  await button('Слои').click();
  await button('Плакаты').click();
  await expect.element(button('Плакат')).toBeVisible();
  const above = zoom();
  await button('Закрыть панель').click();
  // The factor 1.5 tells a new fit to the whole board from a view that stayed as it was.
  await expect.poll(zoom).toBeGreaterThan(above * 1.5);
});

test('what the design lacks of its file is told also after it was saved and the page loaded anew', async () => {
  const guidOf = (localID: number) => ({ sessionID: 1, localID });
  // The override points at layer 9, but the file has only 2 and 3. That is the one thing lost,
  // hence the «· 1» in the note.
  const symbolOverrides = [{ guidPath: { guids: [guidOf(9)] }, name: 'Lost' }];
  const file = createFigFile(
    createFigRecords(
      layer('SYMBOL', 2, 1, { name: 'Карточка' }),
      layer('INSTANCE', 3, 1, { name: 'Копия', symbolData: { symbolID: guidOf(2), symbolOverrides } }),
    ),
  );
  const document_ = { id: 'a', title: 'Лого', createdAt: '', updatedAt: '', bytes: file };
  const { onSave } = await openDesignShell({ document: document_ });
  const notes = page.getByText('Особенности импортированного файла · 1');
  await expect.element(notes).toBeVisible();
  await designTitle.fill('Вывеска');
  await vi.waitFor(() => expect(onSave).toHaveBeenCalled(), patiently);
  const [bytes] = onSave.mock.calls[0];
  window.dispatchEvent(new PageTransitionEvent('pagehide'));
  // Taken before `cleanup`, because closing the editor removes the stored place.
  const [[, place]] = storedPlaces();
  await cleanup();
  // Putting the place back by hand stands for a page that is loaded anew after it ended without
  // closing the design.
  placesLeft.set('a', place);
  await openDesignShell({ document: { ...document_, bytes } });
  await expect.element(button('Копия')).toBeVisible();
  await expect.element(notes).toBeVisible();
});
