import { layersOf } from './Deeds';
import { atHome } from './libraryActs';
import type { Device } from './openDevice';
import { commonLayer, getInStep, keptProject, type SharedHand } from './SharedHand';

const title = 'Вместе';

/** The first device begins a project, the last one is invited, and the second belongs to the same user as the first. */
export async function shareProject([laptop, tablet, desktop]: readonly Device[]): Promise<void> {
  const { page, press } = laptop;
  await press('Новый проект');
  await page.getByLabel('Название').fill(title);
  await press('Создать проект');
  await press('Фигуры');
  await page.getByRole('dialog').getByRole('button', { name: 'Эллипс' }).first().click();
  await page.getByLabel('Название слоя').fill(commonLayer);
  await page.getByLabel('Название слоя').press('Enter');
  await press('Меню проекта');
  await page.getByRole('menuitem', { name: 'Сделать совместным' }).click();
  await press('Поделиться проектом');
  await press('Создать ссылку');
  const link = new URL(await page.getByLabel('Ссылка приглашения').inputValue());
  await page.getByRole('dialog').last().getByRole('button', { name: 'Закрыть', exact: true }).click();
  await desktop.page.goto(desktop.network.address + link.pathname + link.search + link.hash);
  await desktop.press('Присоединиться');
  await openShared(tablet);
}

export async function openShared({ page, press }: Device): Promise<void> {
  await press('Совместные проекты');
  await page.getByRole('dialog').getByRole('button', { name: title }).click();
  await page.getByRole('complementary', { name: 'Совместный проект' }).waitFor();
}

/** Comes back to all that was done there, also to what the server never heard of. */
export async function enterProject(hand: SharedHand, note: (text: string) => void): Promise<void> {
  const { device, deeds, mark } = hand;
  await openShared(device);
  await getInStep(hand, note);
  deeds.comeBack(layersOf(mark, (await keptProject(device)).layers));
}

/** By the button, or by a reload that leaves no time for anything. */
export async function leaveProject({ device, chance }: SharedHand): Promise<string> {
  const isReload = chance.is(0.5);
  if (isReload) await device.page.reload();
  await device.press('Назад к проектам');
  await atHome(device);
  return isReload ? 'reload' : 'leave';
}
