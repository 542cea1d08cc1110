/*
 * Lets two people work on one project in two pages and checks on one side what was done on the
 * other. The first test goes through the whole life of a shared project, and the second takes the
 * server away while both are drawing. Most steps wait for a text or a layer to appear, since a
 * change needs time to reach the other page; the order of the steps matters, because each builds
 * on what the ones before have left.
 */
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openStudio, type Studio } from './openStudio';
import { add, layer, press, shareProject } from './shareProject';
import { touchScreen } from './touchScreen';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

// Two browsers do all this one after the other, which takes a busy machine a few minutes.
const timeout = 240_000;

test('two people share a project, draw, comment, go back to a checkpoint, keep a variant, and part', {
  timeout,
}, async () => {
  const { anna, boris } = await shareProject(studio, 'together.test', {}, { phone: true });

  await anna.getByRole('tab', { name: 'История' }).click();
  await anna.getByLabel('Название контрольной версии').fill('Один круг');
  await press(anna, 'Сохранить версию');
  // The version has to be kept before Boris adds his star, as going back to it must take the star
  // away.
  await anna.getByText('Один круг').waitFor();
  await closeDialog(anna);
  await add(boris, 'Звезда');
  await layer(anna, 'Звезда 2').waitFor();
  await (await touchScreen(boris)).drag(boris.locator('[role="img"]').first(), 30);

  await openPanel(boris, 'Комментарии');
  await boris.getByLabel('Комментарий к текущему моменту').fill('Звезду больше');
  // Another look at the picture, which the panel covers.
  await closeDialog(boris);
  // The text isn't typed again: the draft has to outlast the closed panel.
  await openPanel(boris, 'Комментарии');
  await press(boris, 'Добавить комментарий');
  await press(anna, 'Комментарий: Звезду больше');
  await anna.getByLabel('Ответить').fill('Лучше без неё');
  await press(anna, 'Отправить ответ');
  await boris.getByRole('button', { name: 'Ответы: 1' }).click();
  await boris.getByText('Лучше без неё').waitFor();
  await closeDialog(boris);

  await anna.getByRole('tab', { name: 'История' }).click();
  await anna.getByText('Изменение слоя').waitFor();
  // The studio has kept one by itself, too.
  const kept = anna.getByRole('article').filter({ hasText: 'Один круг' });
  await kept.getByRole('button', { name: 'Предпросмотр' }).click();
  await anna.getByRole('dialog', { name: 'Один круг' }).waitFor();
  await closeDialog(anna);
  await kept.getByRole('button', { name: 'Восстановить версию' }).click();
  await press(anna, 'Подтвердить');
  // Anna restores, but Boris is the one watched: the version has to reach him as well.
  await layer(boris, 'Звезда 2').waitFor({ state: 'detached' });

  await closeDialog(anna);
  await layer(anna, 'Эллипс 1').click();
  await openPanel(anna, 'Варианты');
  await anna.getByLabel('Название варианта').fill('Запасной');
  await press(anna, 'Сохранить вариант');
  await press(anna, 'Редактировать вариант');
  // The variant opens in an editor inside the page, with the same labels as the one around it, so
  // its fields are looked up only within it.
  const editor = anna.locator('[data-embedded]');
  await editor.getByRole('button', { name: 'Открыть слой Эллипс 1', exact: true }).click();
  await editor.getByLabel('Название слоя').fill('Овал');
  await editor.getByLabel('Название слоя').press('Enter');
  // Looked up within the dialog, since the panel has a button of the same name.
  await anna.getByRole('dialog', { name: 'Запасной' }).getByRole('button', { name: 'Сохранить вариант' }).click();
  await editor.waitFor({ state: 'detached' });
  await press(anna, 'Предпросмотр');
  await anna.getByRole('dialog', { name: 'Запасной' }).waitFor();
  await closeDialog(anna);
  await press(anna, 'Применить вариант');
  await press(anna, 'Подтвердить');
  await layer(boris, 'Овал').waitFor();

  await openPanel(boris, 'Участники');
  await press(boris, 'Покинуть проект');
  await press(boris, 'Подтвердить');
  await boris.locator('[data-home-page]').waitFor();
  await press(boris, 'Совместные проекты');
  await boris.getByText('Совместных проектов пока нет.').waitFor();
  await anna.getByRole('tab', { name: 'Участники' }).click();
  await anna.getByText('anna · Вы').waitFor();
  // Only Anna is still online, but the page may learn a little later that Boris has left, so the
  // count is polled.
  await expect.poll(() => anna.getByText(/В сети/).count()).toBe(1);
});

test('what one draws without the server is there after the page was closed, and once the project ends in a copy that says so', {
  timeout,
}, async () => {
  const { anna, boris } = await shareProject(studio, 'tunnel.test');
  // The dialog with the invitation is still open from sharing the project.
  await closeDialog(anna);
  await studio.killServer();
  await add(boris, 'Звезда');
  await add(anna, 'Треугольник');
  // Her triangle is waiting, which shows that it was drawn without the server.
  await anna.getByLabel('Ожидают подтверждения сервера: 1').waitFor();
  await boris.waitForTimeout(1000); // closing a page gives it no time to write
  await boris.close();
  await studio.restartServer();
  await anna.getByText('Все изменения сохранены').waitFor({ timeout: 60_000 });
  await add(anna, 'Прямоугольник');
  await press(anna, 'Все слои');

  // A new page in the same context shares its storage, where the star has to be found, because the
  // server never got it.
  const again = await boris.context().newPage();
  await again.goto(studio.address);
  await press(again, 'Совместные проекты');
  await again.getByRole('dialog').getByRole('button', { name: 'Кот' }).click();
  for (const page of [again, anna]) {
    const shown = () => page.getByRole('button', { name: /^Открыть слой/ }).allTextContents();
    // Both people had one layer when the server went, so both new ones are number 2. The rectangle
    // is Anna's third, as the star comes up only with this new page. Sorting leaves the order of
    // the layers out of the comparison.
    await expect
      .poll(async () => (await shown()).sort(), { timeout: 60_000 })
      .toEqual(['Прямоугольник 3', 'Треугольник 2', 'Звезда 2', 'Эллипс 1'].sort());
    await page.getByText('Все изменения сохранены').waitFor();
  }

  // Boris is back at his projects when Anna archives this one, and finds the copy after loading
  // the page again.
  await again.goto(studio.address);
  await openPanel(anna, 'Участники');
  await press(anna, 'Архивировать проект');
  await press(anna, 'Подтвердить');
  await anna.locator('[data-home-page]').waitFor();
  await again.reload();
  await again.getByText('Копия закрытого совместного проекта').waitFor();
});

async function openPanel(page: Page, tab: string): Promise<void> {
  await press(page, 'Поделиться проектом');
  await page.getByRole('tab', { name: tab }).click();
}

/**
 * Dialogs can lie over each other, and the last one in the page is the one to close.
 */
const closeDialog = (page: Page) =>
  page.getByRole('dialog').last().getByRole('button', { name: 'Закрыть', exact: true }).click();
