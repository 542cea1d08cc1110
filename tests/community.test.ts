import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { bouncingStar } from './bouncingStar';
import { enterStudio, signInByMail } from './enterStudio';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('one user publishes a template; a guest finds it, signs in for an own version and blocks the author', async () => {
  const anna = await signUp('anna@studio.test');
  const chooser = anna.waitForEvent('filechooser');
  await button(anna, 'Главная').click();
  await button(anna, 'Импорт SVG или проекта').first().click();
  const buffer = Buffer.from(JSON.stringify(bouncingStar()));
  await (await chooser).setFiles({ name: 'star.vux.json', mimeType: 'application/json', buffer });
  await button(anna, 'Назад к проектам').click();
  await button(anna, 'Действия: Прыгающая звезда').click();
  await anna.getByRole('menuitem', { name: 'Опубликовать шаблон' }).click();
  await anna.getByLabel('Как использовать').fill('Смените цвет звезды');
  await anna.getByRole('checkbox').check();
  await button(anna, 'Отправить без удержания').click();
  await anna.getByText('Шаблон опубликован. Теперь его видят все.').waitFor();

  const boris = await studio.openPage();
  await button(boris, 'Начать без входа').click();
  await button(boris, 'Комьюнити').click();
  await button(boris, 'Прыгающая звезда').click();
  await boris.getByText('Смените цвет звезды').waitFor();
  await button(boris, 'Создать свою версию').click();
  await signInByMail(boris, 'boris@studio.test', { isNew: true });
  await boris.getByText('Редактируемая копия добавлена в ваши проекты').waitFor();
  await button(boris, 'Назад к проектам').click();

  await button(boris, 'Лента шаблонов').click();
  await boris.getByRole('article', { name: 'Прыгающая звезда' }).locator('.project-preview').waitFor();
  await button(boris, 'Приостановить превью').waitFor();
  await holdFrames(boris);
  await button(boris, 'Воспроизвести превью').click();
  await button(boris, 'Приостановить превью').waitFor();
  await button(boris, 'Прыгающая звезда').click();
  await button(boris, 'Жалоба и блокировка').click();
  await button(boris, 'Заблокировать автора').click();
  await boris.getByText('Поделитесь первым шаблоном').waitFor();
  await button(boris, 'Главная').click();
  await button(boris, 'Открыть проект Прыгающая звезда').waitFor();
});

test('a new name shows beside one’s works, and with the account all of them go', async () => {
  const vera = await signUp('vera@studio.test');
  await button(vera, 'Изменить профиль').click();
  await vera.getByLabel('Имя в комьюнити').fill('Вера Ветрова');
  await button(vera, 'Сохранить профиль').click();
  await vera.getByRole('heading', { name: 'Вера Ветрова' }).waitFor();
  await button(vera, 'Приватность и безопасность').click();
  await button(vera, 'Удалить аккаунт').click();
  await vera.getByLabel('Введите DELETE для подтверждения').fill('DELETE');
  await button(vera, 'Удалить аккаунт навсегда').click();
  await vera.getByText('Аккаунт удалён').waitFor();
  await vera.reload();
  await button(vera, 'Настройки').click();
  expect(await vera.getByRole('heading', { name: 'Вера Ветрова' }).count()).toBe(0);
});

/** Makes each frame of the preview slow, as a work would that no limit counts, until it stops by itself. */
async function holdFrames(page: Page): Promise<void> {
  await page.evaluate(() => {
    const hold = new MutationObserver(() => {
      const end = performance.now() + 400;
      while (performance.now() < end);
      if (document.querySelector('[aria-label="Воспроизвести превью"]')) hold.disconnect();
    });
    for (const picture of document.querySelectorAll('.project-preview'))
      hold.observe(picture, { subtree: true, childList: true, attributes: true });
  });
}

/** A new user in a browser of their own, on the settings page. */
async function signUp(email: string): Promise<Page> {
  const page = await studio.openPage();
  await enterStudio(page, email, { isNew: true });
  await button(page, 'Настройки').click();
  await button(page, 'Выйти').waitFor();
  return page;
}
