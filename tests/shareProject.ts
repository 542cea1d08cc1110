/*
 * Brings two signed-up users into one shared project through the same buttons and the same
 * invitation link that people use. The helpers below it press buttons and find layers by their
 * exact names, for other tests too.
 */
import type { Page } from 'playwright';
import { enterStudio } from './enterStudio';
import type { PageOptions, Studio } from './openStudio';

/** Two new users; the first invites the second into a project with a circle. */
export async function shareProject(studio: Studio, host: string, ofAnna?: PageOptions, ofBoris = ofAnna) {
  const anna = await studio.openPage(ofAnna);
  await enterStudio(anna, `anna@${host}`, { isNew: true });
  // Without options of his own Boris gets the same kind of page as Anna.
  const boris = await studio.openPage(ofBoris);
  await enterStudio(boris, `boris@${host}`, { isNew: true });

  await press(anna, 'Создать анимацию');
  await anna.getByLabel('Название').fill('Кот');
  await press(anna, 'Создать проект');
  await add(anna, 'Эллипс');
  await press(anna, 'Меню проекта');
  await anna.getByRole('menuitem', { name: 'Сделать совместным' }).click();
  await press(anna, 'Поделиться проектом');
  await press(anna, 'Создать ссылку');
  await boris.goto(await anna.getByLabel('Ссылка приглашения').inputValue());
  await press(boris, 'Присоединиться');
  // His seeing her circle proves that the project itself has arrived, not only the invitation.
  await layer(boris, 'Эллипс 1').waitFor();
  return { anna, boris };
}

export const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

export const layer = (page: Page, name: string) =>
  page.getByRole('button', { name: `Открыть слой ${name}`, exact: true });

export async function add(page: Page, shape: string): Promise<void> {
  await press(page, 'Фигуры');
  // The name may match only in part here, so the first match is taken.
  await page.getByRole('button', { name: shape }).first().click();
}
