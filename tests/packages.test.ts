/*
 * Follows plugins and packs of layers from one user to another through the community pages: one
 * user publishes, a second installs and uses the result in a project. Each user has a page with a
 * browser profile of its own, so whatever the second one sees has come by way of the server. The
 * tests share a studio and its data, and keep apart by using different accounts and different
 * sections of the catalogue.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { enterStudio } from './enterStudio';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

/**
 * The exact flag has no effect on a pattern, so /^Дополнения/ also finds a name that goes on after
 * that word.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const catalogue = (page: Page) => page.getByRole('region', { name: 'Публикации сообщества' });

test('a plugin that one user publishes runs for another, and is undone in one step', async () => {
  const [anna, boris] = [await signUp('anna@studio.test'), await signUp('boris@studio.test')];
  await publishPlugin(anna);

  await openSection(boris, 'Плагины');
  // Playwright refuses to click if several buttons match. The studio starts with an empty data
  // folder, so the plugin just published is the only one to install.
  await catalogue(boris).getByRole('button', { name: 'Установить' }).click();
  await sayAge(boris);
  await boris.getByText('Добавлено в редактор').waitFor();
  await drawShape(boris);
  await runPlugin(boris);
  await boris.getByText('Команда выполнена').waitFor();
  await button(boris, 'Закрыть').last().click();
  // The plugin's new name for the star has to be seen before the undo, or its absence afterwards
  // would prove nothing.
  await boris.getByText('Кот').first().waitFor();
  await boris.keyboard.press('Control+z');
  await expect.poll(() => boris.getByText('Кот').count()).toBe(0);
});

test('a layer becomes a pack that others add to their editor', async () => {
  const [vera, gleb] = [await signUp('vera@studio.test'), await signUp('gleb@studio.test')];
  await drawShape(vera);
  await openAddons(vera);
  await button(vera, 'Сохранить слой как дополнение').click();
  await button(vera, 'Выгрузить файл дополнения').waitFor();
  await button(vera, 'Закрыть').last().click();
  await button(vera, 'Назад к проектам').click();
  await openSection(vera, 'Дополнения');
  await button(vera, 'Опубликовать дополнение').click();
  await publish(vera);

  await openSection(gleb, 'Дополнения');
  await catalogue(gleb).getByRole('button', { name: 'Установить' }).click();
  await gleb.getByText('Добавлено в редактор').waitFor();
  // This project starts without a shape, so the star found at the end can only come from the pack.
  await openNewProject(gleb);
  await openAddons(gleb);
  await button(gleb, /^Добавить из дополнения: Звезда/).click();
  await gleb.getByText('Звезда').first().waitFor();
});

async function signUp(email: string): Promise<Page> {
  const page = await studio.openPage();
  await enterStudio(page, email, { isNew: true });
  return page;
}

async function openSection(page: Page, name: string): Promise<void> {
  await button(page, 'Комьюнити').click();
  await page.getByRole('tab', { name }).click();
}

/** Imports and publishes a plugin that gives the first layer another name. */
async function publishPlugin(page: Page): Promise<void> {
  // The sample lends the fields that aren't replaced below. Its path is relative, so the tests
  // have to run from the project's root folder.
  const sample = JSON.parse(await readFile('public/downloads/Grid.vuxextension.json', 'utf8'));
  // Takes the first layer of the document and fails if there is none, so a shape must be drawn
  // before the plugin runs.
  const code = `vux.onCommand(async () => {
    const { layers: [{ id }] } = await vux.getDocument();
    await vux.updateLayers([{ id, changes: { name: 'Кот' } }]);
  });`;
  const plugin = {
    ...sample,
    id: 'name',
    name: 'Имя',
    author: 'Анна',
    version: '1.0',
    commands: [{ id: 'go', name: 'Назвать' }],
    code,
  };
  await openSection(page, 'Плагины');
  const file = { name: 'name.vuxextension.json', mimeType: '', buffer: Buffer.from(JSON.stringify(plugin)) };
  await page.getByLabel('Импорт плагина').last().setInputFiles(file);
  // Author and version appear once the import is done, and only then is there something to
  // publish.
  await page.getByText('Анна · 1.0').waitFor();
  await button(page, 'Опубликовать плагин').click();
  await publish(page);
}

/**
 * Ends the publishing of plugins and packs alike. It returns after the studio has said that all
 * can see the publication, so another user can look for it straight away.
 */
async function publish(page: Page): Promise<void> {
  await page.getByRole('checkbox').check();
  await button(page, 'Опубликовать').click();
  await page.getByText('Публикацию теперь видят все').waitFor();
}

async function sayAge(page: Page): Promise<void> {
  await page.getByLabel('Укажите свою возрастную группу').selectOption('18+');
  await button(page, 'Подтвердить').click();
}

/**
 * Leaves the page in the editor of a new project, which now has a star as its layer.
 */
async function drawShape(page: Page): Promise<void> {
  await openNewProject(page);
  await button(page, 'Фигуры').click();
  await button(page, 'Звезда').click();
}

async function openNewProject(page: Page): Promise<void> {
  // At home the button of the home page opens its menu.
  await button(page, 'Настройки').click();
  await button(page, 'Главная').click();
  await button(page, 'Новый проект').first().click();
  await button(page, 'Создать проект').click();
}

async function openAddons(page: Page): Promise<void> {
  await button(page, 'Добавить').click();
  await button(page, /^Дополнения/).click();
}

/**
 * Expects an open project and an installed plugin whose age question has been answered, as nothing
 * here would answer it.
 */
async function runPlugin(page: Page): Promise<void> {
  await button(page, 'Меню проекта').click();
  await page.getByRole('menuitem', { name: 'Плагины редактора' }).click();
  await button(page, 'Назвать').click();
}
