/*
 * Describes the gallery's pictures of the design editor, each by the steps that lead to it. A step
 * is the name of a button or a function that acts on the page, and common beginnings are lists
 * spread into longer ones, so a change to `design` reaches whatever builds on it. The constants
 * must stand above `designScreens`, which reads them as the module loads, while the helpers below
 * are hoisted functions. Layer names come from `designFile`.
 */
import type { Page } from 'playwright';
import { designFile } from './designFile';
import type { Screen } from './Screen';
import { choose, dragFile, file, inOtherWindow, keys, open, openMenuOn, says, scrollTo } from './steps';

/**
 * The toolbar's appearance tells that the editor is open; later steps rely on it.
 */
const tools = (page: Page) => page.getByLabel('Инструменты дизайна').waitFor();
/**
 * The file is made once, as the module loads, and shared by the screens that open it.
 */
const design = [file('Магазин.fig', await designFile()), tools];
/**
 * Waits for "Сохранено" before it leaves the editor, so that the design is stored when the list
 * appears.
 */
const library = [...design, says('Сохранено'), 'Назад к дизайнам'];
const newDesign = ['Дизайн', 'Новый дизайн', tools];
const layers = [...design, panelOfPhone('Слои')];
const details = [...layers, 'Детали'];
const properties = panelOfPhone('Свойства');
/**
 * The layer is chosen first and the properties opened after, since on a phone the layers are in a
 * panel of their own.
 */
const card = [...layers, 'Карточка 1', properties];

/** The list of designs, and the editor around an open one. */
export const designScreens: readonly Screen[] = [
  { name: 'design/library', visitor: 'guest', steps: library },
  { name: 'design/empty', visitor: 'new', steps: ['Дизайн'] },
  { name: 'design/nothing found', visitor: 'guest', steps: [...library, search] },
  { name: 'design/versions differ', steps: [...design, says('Сохранено'), changeInCloud] },
  { name: 'design/delete', visitor: 'guest', steps: [...library, 'Удалить дизайн'] },
  {
    name: 'design/deleted elsewhere',
    visitor: 'guest',
    steps: [...design, inOtherWindow(deleteDesign), rename, says(/^Дизайн удалён/)],
  },
  { name: 'design/new', visitor: 'guest', steps: newDesign },
  { name: 'design/new frame', visitor: 'guest', steps: [...newDesign, properties] },
  { name: 'design/no variables', visitor: 'guest', steps: [...newDesign, properties, 'Переменные'] },
  {
    name: 'design/no components',
    visitor: 'guest',
    steps: [...newDesign, panelOfPhone('Слои'), 'Компоненты'],
  },

  { name: 'design/editor', visitor: 'guest', steps: design },
  { name: 'design/dragged file', visitor: 'guest', steps: [...design, dragFile('[aria-label="Холст дизайна"]')] },
  { name: 'design/files', visitor: 'guest', steps: [...design, openMenu('Импорт и экспорт')] },
  { name: 'design/view', visitor: 'guest', steps: [...design, openMenu('Вид')] },
  { name: 'design/commands', visitor: 'guest', steps: [...design, keys('Control+k')] },
  { name: 'design/shortcuts', visitor: 'guest', steps: [...design, keys('?')] },
  { name: 'design/rulers', visitor: 'guest', steps: [...design, keys('Shift+R'), keys('Control+a')] },

  { name: 'design/layers', visitor: 'guest', steps: [...layers, 'Набор'] },
  { name: 'design/layer menu', visitor: 'guest', steps: [...layers, openMenuOn('Карточка 1')] },
  { name: 'design/page settings', visitor: 'guest', steps: [...layers, 'Настройки страницы'] },
  { name: 'design/delete page', visitor: 'guest', steps: [...layers, 'Настройки страницы', 'Удалить страницу'] },
  { name: 'design/components', visitor: 'guest', steps: [...details, 'Компоненты'] },
  { name: 'design/component', visitor: 'guest', steps: [...details, 'Кнопка', properties] },
  { name: 'design/instance', visitor: 'guest', steps: [...details, 'Кнопка корзины', properties] },
  { name: 'design/rename', visitor: 'guest', steps: [...design, keys('Control+a'), keys('F2'), 'Номер ↑'] },

  { name: 'design/properties', visitor: 'guest', steps: card },
  { name: 'design/several', visitor: 'guest', steps: [...design, keys('Control+a'), properties] },
  { name: 'design/text', visitor: 'guest', steps: [...layers, 'Подпись', properties, scrollTo('Шрифт: ')] },
  { name: 'design/fonts', visitor: 'guest', steps: [...layers, 'Подпись', properties, open(/^Шрифт: /)] },
  {
    name: 'design/gradient',
    visitor: 'guest',
    steps: [...card, 'Тип заливки', choose('Линейный градиент', 'Линейный градиент')],
  },
  {
    name: 'design/strokes and effects',
    visitor: 'guest',
    steps: [...card, 'Добавить обводку', 'Добавить эффект', open(/^Тень/)],
  },
  {
    name: 'design/auto layout',
    visitor: 'guest',
    steps: [...layers, 'Набор', properties, check('Вертикально'), 'Размеры и перенос'],
  },
  {
    name: 'design/structure',
    visitor: 'guest',
    steps: [...card, 'Связать с переменной', 'Компоненты и структура'],
  },
  { name: 'design/variables', visitor: 'guest', steps: [...design, properties, 'Переменные'] },
];

/** Beside the canvas, a large window shows both panels. */
function panelOfPhone(name: string) {
  // Only the step is made here; it runs when its turn comes. Where the navigation isn't visible it
  // does nothing, so the same lists serve both sizes of window. `isVisible` doesn't wait, which is
  // why `tools` has to come earlier in the list.
  return async (page: Page) => {
    const panels = page.getByRole('navigation', { name: 'Панели дизайна' });
    if (await panels.isVisible()) await panels.getByRole('button', { name }).click();
  };
}

/** On a phone one menu holds them all. */
function openMenu(name: string) {
  return async (page: Page) => {
    const menu = page.getByRole('button', { name: 'Меню дизайна' });
    // On a phone `name` goes unused, as the common menu opens instead. `exact` matters for short
    // names: "Вид" would otherwise also match any button whose name contains it.
    await ((await menu.isVisible()) ? menu : page.getByRole('button', { name, exact: true })).click();
  };
}

/**
 * `force` skips Playwright's checks that the radio can be seen and clicked. The name also matches
 * within longer ones, so `first` settles on one.
 */
function check(name: string) {
  return (page: Page) => page.getByRole('radio', { name }).first().check({ force: true });
}

/**
 * "Магазин" doesn't contain these letters, so the search comes up empty.
 */
function search(page: Page) {
  return page.getByLabel('Найти дизайн').fill('ёж');
}

/**
 * Serves as an edit that the studio has to save. After a deletion in another window it brings up
 * the message about that, and in `changeInCloud` it makes this device's design differ from the
 * server's.
 */
function rename(page: Page) {
  return page.getByLabel('Название дизайна').fill('Лавка');
}

/**
 * Goes to the designs, asks for the deletion and confirms it. `exact` keeps "Удалить" from
 * matching "Удалить дизайн", and `last` takes the button that comes latest in the page.
 */
async function deleteDesign(page: Page): Promise<void> {
  for (const name of ['Дизайн', 'Удалить дизайн', 'Удалить'])
    await page.getByRole('button', { name, exact: true }).last().click();
  // Returns only when the design has left the list, so that the first window's next edit comes
  // after the deletion.
  await page.getByRole('article').waitFor({ state: 'detached' });
}

/** As if another device had sent a newer version of the design, which changes here, too. */
async function changeInCloud(page: Page): Promise<void> {
  // One star doesn't cross a slash: this pattern takes the list, with or without a query, and the
  // one below takes single designs. Both must be in place before the renaming, or it could reach
  // the server.
  await page.route('**/api/designs*', async (route) => {
    const { designs } = await (await route.fetch()).json();
    // The server's real answer is kept but for these two fields, which make each design look newer
    // there.
    for (const design of designs) Object.assign(design, { version: 9, updatedAt: new Date().toISOString() });
    await route.fulfill({ json: { designs } });
  });
  // With these requests cut off, the new name stays on this device, and going back to the list
  // brings the two versions together.
  await page.route('**/api/designs/*', (route) => route.abort());
  await rename(page);
  await page.getByRole('button', { name: 'Назад к дизайнам' }).click();
  await page.getByText('Есть разные версии').first().waitFor();
}
