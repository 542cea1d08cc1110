/*
 * Runs the library screen in a browser with the device's real design store, while the app around
 * it is played by mocks. Most tests first put designs into the store, then open the screen with
 * `openLibrary`, press buttons by their Russian names, and read the page or the store again. A
 * scope of its own keeps each test from seeing what another has stored.
 */
import { flushSync } from 'react-dom';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { createDesignBytes } from '#design/formats';
import { keepDesignPicture } from '../designs/designPictures';
import { getDesign, listDesigns, mergeRemoteDesign, saveDesign, saveImportedDesign } from '../designs/designStore';
import { mergeDesignLibrary } from '../designs/mergeDesignLibrary';
import { loadDesignParts } from '../testing/loadDesignParts';
import { DesignLibraryScreen } from './DesignLibraryScreen';
import { readDesignsAhead } from './knownDesigns';

// Loaded once for all tests here, with up to two minutes before the hook counts as failed.
beforeAll(loadDesignParts, 120_000);

const now = '2026-12-01T10:00:00Z';
let scope = '';

beforeEach(() => {
  // Nothing is wiped between tests; a fresh scope simply starts with no designs.
  scope = `guest-${Math.random()}`;
});

/** The screen in an app that does as it is told. */
async function openLibrary(given: Partial<Parameters<typeof DesignLibraryScreen>[0]> = {}) {
  // `given` is spread last, so a test replaces single defaults. Without it the screen is offline,
  // with an empty cloud and no `userId`.
  const props = {
    scope,
    online: false,
    cloud: [],
    registerFlush: vi.fn(),
    notify: vi.fn(),
    getNewest: vi.fn(async () => {}),
    onSync: vi.fn(async () => {}),
    onPersist: vi.fn(),
    onDelete: vi.fn(async () => {}),
    onAnimate: vi.fn(async () => {}),
    isCurrent: () => true,
    ...given,
  };
  // Which design is open is decided outside the screen: `onActiveId` renders it again with the new
  // id. The callback reads `screen`, which gets its value only below, so it mustn't run before the
  // first render is done.
  const show = (activeId: string | null) => (
    <DesignLibraryScreen {...props} activeId={activeId} onActiveId={(id) => screen.rerender(show(id))} />
  );
  const screen = await render(show(given.activeId ?? null));
  // With this `show` a test changes the open design from outside, with no button pressed.
  return { ...props, show: (activeId: string | null) => screen.rerender(show(activeId)) };
}

/**
 * The exact name keeps "Удалить" from also finding "Удалить дизайн". If several buttons have the
 * name, the first in the page is pressed.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
/**
 * Sorted, so that tests compare which titles are stored and not their order.
 */
const stored = async () => (await listDesigns(scope)).map(({ title }) => title).sort();

test('a new design opens, takes its title, and is in the list afterwards, where it shows what it holds', async () => {
  const { onPersist } = await openLibrary();
  await press('Новый дизайн');
  await press('Создать фрейм 512 × 512');
  await page.getByRole('textbox', { name: 'Название дизайна' }).fill('Магазин');
  await press('Назад к дизайнам');
  // The name is matched in part here, because that of the card's button goes on with date, size
  // and state.
  await expect.element(page.getByRole('button', { name: 'Магазин' })).toHaveFocus();
  expect(document.querySelector('article img')).not.toBeNull();
  expect(await stored()).toEqual(['Магазин']);
  // The id is made while the screen runs, so the test has to read it from the store.
  expect(onPersist).toHaveBeenCalledWith((await listDesigns(scope))[0].id);
});

test('a file that is no design is refused, and leaves the list usable', async () => {
  await openLibrary();
  const input = page.getByLabelText('Импорт .fig');
  // The name ends like that of a design, so only the content can give it away.
  await input.upload(new File(['no design at all'], 'Отчёт.fig'));
  await expect.element(page.getByRole('alert')).toBeVisible();
  // The same input has to take another file after the refusal. The control character in the name
  // must not get into the title.
  await input.upload(new File([(await createDesignBytes('light')).slice()], 'Экран\u0007.fig'));
  await press('Назад к дизайнам');
  // The card has this button only if `hasOriginal` is set, so it shows that the imported file was
  // kept.
  await expect.element(page.getByRole('button', { name: 'Исходный .fig' })).toBeVisible();
  expect(await stored()).toEqual(['Экран']);
});

test('a design with two versions says so, and a copy keeps this device’s', async () => {
  const bytes = await createDesignBytes('light');
  const design = { id: 'a', title: 'Лого', createdAt: now, updatedAt: now };
  await saveImportedDesign({ ...design, bytes }, scope);
  // The same id is on the device by import and in the cloud with another title and version 2,
  // which has to show as a conflict.
  const cloud = [{ ...design, title: 'Лого из облака', byteLength: 20, version: 2 }];
  await openLibrary({ cloud, online: true, userId: 'anna' });
  await expect.element(page.getByText('Есть разные версии · создайте копию')).toBeVisible();
  await press('Копировать дизайн');
  await expect.element(page.getByText('Лого · Копия')).toBeVisible();
  const copy = (await listDesigns(scope)).find(({ title }) => title === 'Лого · Копия');
  // The cloud's entry has a length but no bytes, so equal bytes can only come from this device.
  expect((await getDesign(copy?.id ?? '', scope))?.document.bytes).toEqual(bytes);
});

// Each case gives the word for the test's name, the warning expected, and what the cloud still
// lists: a newer version, or nothing at all when the design was deleted elsewhere.
test.each([
  ['changed', 'Последние правки есть только в ней.', [{ version: 2, updatedAt: '2026-12-03T10:00:00Z' }]],
  ['deleted', 'Дизайн будет удалён из библиотеки и облака.', []],
])('who deletes edits of a design that another device has %s reads what is lost', async (_, loss, versions) => {
  const bytes = await createDesignBytes('light');
  const design = { id: 'a', title: 'Лого', createdAt: now, updatedAt: now };
  // First a state shared with the cloud at version 1, then a local edit on top of it. The merge
  // below sets that edit against version 2 or against an empty cloud.
  await mergeRemoteDesign({ ...design, bytes }, scope, 1);
  await saveDesign({ ...design, updatedAt: '2026-12-02T10:00:00Z', bytes }, scope);
  const cloud = versions.map((version) => ({ ...design, byteLength: 20, ...version }));
  await mergeDesignLibrary(
    scope,
    async () => ({ designs: cloud }),
    () => true,
  );
  await openLibrary({ cloud, online: true, userId: 'anna' });
  await press('Удалить дизайн');
  await expect.element(page.getByText(loss)).toBeVisible();
});

test('whoever comes back to the list has it in the first frame', async () => {
  const bytes = await createDesignBytes('light');
  await saveDesign({ id: 'a', title: 'Лого', createdAt: now, updatedAt: now, bytes }, scope);
  await readDesignsAhead(scope);
  await openLibrary();
  // `elements()` looks once and doesn't wait, so a list that came only after a read from the store
  // would fail here.
  expect(page.getByRole('article', { name: 'Лого' }).elements()).toHaveLength(1);
});

test('whoever comes back from a design goes on at its card, around which there is no ring before the next key', async () => {
  const design = { id: 'a', title: 'Лого', createdAt: now, updatedAt: now };
  await saveImportedDesign({ ...design, bytes: await createDesignBytes('light') }, scope);
  const { show } = await openLibrary({ activeId: 'a' });
  // The editor has to be there first, or the list would not be reached from an open design.
  await expect.element(page.getByRole('textbox', { name: 'Название дизайна' })).toBeVisible();
  await show(null);
  const card = page.getByRole('button', { name: /^Лого/ });
  await expect.element(card).toHaveFocus();
  expect(getComputedStyle(card.element()).outlineStyle).toBe('none');
});

test('whoever hears the page can tell a design without a name from the button that makes one', async () => {
  const design = { id: 'a', title: 'Новый дизайн', createdAt: now, updatedAt: now };
  await saveDesign({ ...design, bytes: await createDesignBytes('light') }, scope);
  await openLibrary();
  // The stored title equals the label of the button that makes a design. The card's name goes on
  // with date, size and state, so the exact name below finds one button, not two.
  await expect.element(page.getByRole('button', { name: /^Новый дизайн .* KiB · Локальные правки$/ })).toBeVisible();
  expect(page.getByRole('button', { name: 'Новый дизайн', exact: true }).elements()).toHaveLength(1);
});

test('a design that holds nothing any more doesn’t show what it held', async () => {
  const bytes = await createDesignBytes('light');
  await saveDesign({ id: 'a', title: 'Лого', createdAt: now, updatedAt: now, bytes }, scope);
  // These bytes are no image, but the test only asks whether there is an `img` element.
  await keepDesignPicture('a', scope, new Uint8Array(20));
  const picture = () => document.querySelector('article img');
  await openLibrary();
  await expect.poll(picture).not.toBeNull();
  // The first screen has to go, so that the second one reads the pictures afresh.
  await cleanup();
  // Called without bytes, this takes the kept picture away.
  await keepDesignPicture('a', scope);
  await openLibrary();
  // Before the card is there, the check for no picture would pass on an empty list.
  await expect.element(page.getByRole('article')).toBeVisible();
  await expect.poll(picture).toBeNull();
});

test('a design that another device has changed shows its new name, and no older picture', async () => {
  const bytes = await createDesignBytes('light');
  const design = { id: 'a', title: 'Лого', createdAt: now, updatedAt: now };
  await mergeRemoteDesign({ ...design, bytes }, scope, 1);
  await keepDesignPicture('a', scope, new Uint8Array(20));
  // The picture was kept for version 1, and the cloud already has version 2, so it may no longer
  // be shown.
  const cloud = [{ ...design, title: 'Новое лого', byteLength: 20, version: 2 }];
  await openLibrary({ cloud, online: true, userId: 'anna' });
  await expect.element(page.getByRole('article', { name: 'Новое лого' })).toBeVisible();
  expect(document.querySelector('article img')).toBeNull();
  expect(document.querySelector('article svg')).not.toBeNull();
});

test('a design of the cloud is deleted only with a connection', async () => {
  await saveDesign(
    { id: 'a', title: 'Лого', createdAt: now, updatedAt: now, bytes: await createDesignBytes('light') },
    scope,
  );
  const cloud = [{ id: 'a', title: 'Лого', createdAt: now, updatedAt: now, byteLength: 20, version: 0 }];
  // `online` stays false here, so the deletion has to stop before it gets to `onDelete`.
  const { onDelete } = await openLibrary({ cloud });
  await press('Удалить дизайн');
  await press('Удалить');
  await expect.element(page.getByText('Для удаления облачного дизайна подключитесь к серверу.')).toBeVisible();
  expect(onDelete).not.toHaveBeenCalled();
  await press('Отмена');
  // Asked a second time, the dialog has to come without the error of the first attempt.
  await press('Удалить дизайн');
  await expect.element(page.getByRole('button', { name: 'Удалить', exact: true })).toBeVisible();
  // The dialog before takes a moment to go.
  await expect
    .poll(() => page.getByText('Для удаления облачного дизайна подключитесь к серверу.').elements())
    .toEqual([]);
});

test('the file of a design has its title, with dashes for what names can’t have', async () => {
  const bytes = await createDesignBytes('light');
  await saveDesign({ id: 'a', title: 'a/b:c', createdAt: now, updatedAt: now, bytes }, scope);
  await openLibrary();
  const names: string[] = [];
  // Stands in for the click on the link, so that nothing is downloaded and its file name can be
  // read. It is a plain function because an arrow function would not get the link as `this`.
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    names.push(this.download);
  });
  await press('Скачать .fig');
  await expect.poll(() => names).toEqual(['a-b-c.fig']);
  // The prototype is shared by all links of the page, so later tests would otherwise click without
  // effect.
  click.mockRestore();
});

test('whoever comes back to an open design doesn’t see the list in between, and may go there at once', async () => {
  const bytes = await createDesignBytes('light');
  await saveDesign({ id: 'a', title: 'Лого', createdAt: now, updatedAt: now, bytes }, scope);
  await openLibrary({ activeId: 'a' });
  const create = page.getByRole('button', { name: 'Новый дизайн' });
  // Looked up at once, without waiting: the list mustn't be there even for a moment.
  expect(create.elements()).toEqual([]);
  // Clicked through the DOM, without waiting for the editor to be ready.
  (document.querySelector('[aria-label="Назад к дизайнам"]') as HTMLElement).click();
  await expect.element(create).toBeEnabled();
});

test('the editor of a new design has its place at once, and whoever leaves it there has the design in the list', async () => {
  await openLibrary();
  const create = page.getByRole('button', { name: 'Новый дизайн' });
  // `flushSync` has React draw what the click changes before the next line runs, so the editor
  // can't wait for anything that takes time.
  flushSync(() => (create.element() as HTMLElement).click());
  expect(document.querySelector('[data-design-editor] input')).toHaveProperty('value', 'Новый дизайн');
  (document.querySelector('[aria-label="Назад к дизайнам"]') as HTMLElement).click();
  await expect.element(page.getByRole('article', { name: 'Новый дизайн' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Новый дизайн' }).first()).toBeEnabled();
  // Checked last, because the editor mustn't come back after the user has left it.
  expect(document.querySelector('[data-design-editor]')).toBeNull();
});

// The last number is the ratio of width to height on the card. 300 by 200 keeps its 1.5, while 100
// by 400 would be 0.25 and is cut to 0.5, and 600 by 100 would be 6 and is cut to 3.
test.each([
  ['a screen', 300, 200, 1.5],
  ['a tall page', 100, 400, 0.5],
  ['a row of screens', 600, 100, 3],
])('a card shows %s whole, or its beginning where that would be a line', async (_, width, height, ratio) => {
  const bytes = await createDesignBytes('light');
  await saveDesign({ id: 'a', title: 'Лого', createdAt: now, updatedAt: now, bytes }, scope);
  const picture = new OffscreenCanvas(width, height);
  // `convertToBlob` fails on a canvas that never had a context, so one is requested though nothing
  // is drawn.
  picture.getContext('2d');
  await keepDesignPicture('a', scope, await (await picture.convertToBlob()).bytes());
  await openLibrary();
  await expect.poll(() => document.querySelector('article img')).not.toBeNull();
  // The first `span` in the card is taken as the frame around the picture; another one placed
  // before it would break the measurement.
  const [shown, card] = ['article img', 'article span'].map((part) =>
    (document.querySelector(part) as HTMLElement).getBoundingClientRect(),
  );
  expect(shown.width / shown.height).toBeCloseTo(ratio, 1);
  // The side that fills more of the frame takes 86 percent of it. In a frame of 200 by 150, a
  // ratio of 1.5 gives 172 by about 115: 0.86 of the width, but only 0.76 of the height.
  expect(Math.max(shown.width / card.width, shown.height / card.height)).toBeCloseTo(0.86, 2);
});

test('an edit made right before another design opens, or the list, is saved', async () => {
  const bytes = await createDesignBytes('light');
  for (const id of ['a', 'b']) await saveDesign({ id, title: id, createdAt: now, updatedAt: now, bytes }, scope);
  const { show } = await openLibrary();
  const title = page.getByRole('textbox', { name: 'Название дизайна' });
  await show('a');
  await title.fill('Афиша');
  // Follows the typing directly, so the edit has to be saved on leaving and not only after a
  // pause.
  await show('b');
  // Until the field shows the second design, the next title could still go to the first.
  await expect.element(title).toHaveValue('b');
  await title.fill('Билет');
  await show(null);
  // Polled, because saving may still go on when the list is already shown.
  await expect.poll(stored).toEqual(['Афиша', 'Билет']);
});
