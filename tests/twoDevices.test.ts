/*
 * Plays one user at a laptop and a phone against a running studio, and checks that work outlives
 * reloads, a lost connection and edits on both sides. Most steps go through the visible controls,
 * while some helpers write to the browser's own database or ask the server, which tells what is
 * stored from what is merely shown. The tests share one studio, so the two that sign in use
 * different accounts.
 */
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
 * Exact, because part of a name would do otherwise: "Кот" would also find the card of "Кот дома".
 */
const card = (page: Page, title: string) => page.getByRole('button', { name: `Открыть проект ${title}`, exact: true });

test('a guest’s first project is there after a reload', async () => {
  const page = await studio.openPage({ phone: true });
  await page.getByRole('button', { name: 'Начать без входа' }).click();
  await createProject(page, 'Кот');
  await page.reload();
  await card(page, 'Кот').waitFor();
});

test('a project reaches the second device, and when both change it neither version is lost', async () => {
  const laptop = await studio.openPage();
  await enterStudio(laptop, 'anna@studio.test', { isNew: true });
  await createProject(laptop, 'Кот');
  const phone = await studio.openPage({ phone: true });
  await enterStudio(phone, 'anna@studio.test', { isNew: false });
  await card(phone, 'Кот').waitFor();

  // Cut off before either rename, so the phone can't send its title or hear of the laptop's, and
  // both versions start from the same "Кот".
  await phone.context().setOffline(true);
  await rename(phone, 'Кот', 'Кот в пути');
  await rename(laptop, 'Кот', 'Кот дома');
  // The rename went straight into the database, so the page has to load anew to take it up.
  await laptop.reload();
  await card(laptop, 'Кот дома').waitFor();
  await expect.poll(() => titlesInCloud(laptop), inTime).toEqual(['Кот дома']);

  await phone.context().setOffline(false);
  await phone.reload();
  await phone.getByText('Есть разные версии · создайте копию').waitFor();
  await phone.getByRole('button', { name: 'Действия: Кот в пути' }).click();
  await phone.getByRole('menuitem', { name: 'Создать копию' }).click();
  await phone.getByRole('button', { name: 'Назад к проектам' }).click();
  // Both versions must have arrived, the phone's as a copy. The titles come sorted, so "Кот в"
  // stands before "Кот д" whatever order the server gives.
  await expect.poll(() => titlesInCloud(laptop), inTime).toEqual(['Кот в пути · копия', 'Кот дома']);

  await card(phone, 'Кот дома').waitFor();
});

test('whoever goes on at another device finds their newest work, also where it lay open', async () => {
  const laptop = await studio.openPage();
  await enterStudio(laptop, 'boris@studio.test', { isNew: true });
  const phone = await studio.openPage({ phone: true });
  await enterStudio(phone, 'boris@studio.test', { isNew: false });
  const turnToDesigns = (page: Page) => page.getByRole('navigation').getByRole('button', { name: 'Дизайн' }).click();
  // Matches the field only while it is enabled, so filling or reading it waits until the design
  // can be edited.
  const title = (page: Page) => page.getByRole('textbox', { name: 'Название дизайна', disabled: false });
  const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
  const designs = async () => (await laptop.request.get(`${studio.address}/api/designs`)).json();
  // Returns only when the server has the new title. The array must match in length, too, so a
  // second design, such as a copy, would fail here.
  const edit = async (page: Page, name: string) => {
    await title(page).fill(name);
    await expect.poll(designs, inTime).toMatchObject({ designs: [{ title: name }] });
  };
  await turnToDesigns(laptop);
  await press(laptop, 'Новый дизайн');
  await edit(laptop, 'Утро');
  await turnToDesigns(phone);
  await phone.getByRole('button', { name: /^Утро/ }).click();
  await edit(phone, 'День');

  // The window of the laptop still has the focus, and the mouse has lain there for a while.
  await laptop.evaluate(() => dispatchEvent(new Event('focus')));
  await expect.poll(() => title(laptop).inputValue(), inTime).toBe('День');
  await edit(laptop, 'Вечер');
  await phone.reload();
  // Read once, without polling: an old title that gives way to the new one a moment later would
  // fail.
  expect(await title(phone).inputValue()).toBe('Вечер');
  await press(laptop, 'Назад к дизайнам');
  await edit(phone, 'Ночь');
  // Its list hasn't heard of that yet.
  await laptop.getByRole('article').getByRole('button').first().click();
  expect(await title(laptop).inputValue()).toBe('Ночь');

  // Whoever goes on before it has heard of the newest work has that, too.
  const version = async () => (await designs()).designs[0].version;
  // Adding a page leaves the title alone, so a higher version is what tells that the phone's page
  // has reached the server.
  const before = await version();
  await phone.getByRole('button', { name: /^Слои/ }).click();
  await press(phone, 'Новая страница');
  await expect.poll(version, inTime).toBeGreaterThan(before);
  await edit(laptop, 'Рассвет');
  await laptop.getByRole('button', { name: 'Страница 2' }).waitFor();
  // Counting doesn't wait, so it comes after the phone's page has shown up on the laptop.
  expect(await laptop.getByText('создайте копию').count()).toBe(0);
});

const inTime = { timeout: 60_000 };

async function createProject(page: Page, title: string): Promise<void> {
  await page.getByRole('button', { name: 'Создать анимацию' }).first().click();
  await page.getByLabel('Название').fill(title);
  await page.getByRole('button', { name: 'Создать проект' }).click();
  await page.getByRole('button', { name: 'Назад к проектам' }).click();
  await card(page, title).waitFor();
}

/** Changes a project where the device keeps it, as a window does that is closed before it could reach the cloud. */
async function rename(page: Page, from: string, to: string): Promise<void> {
  // The function runs in the browser, where the test's variables don't exist, so both titles are
  // handed over as arguments.
  await page.evaluate(
    ([from, to]) =>
      new Promise<void>((resolve, reject) => {
        const opening = indexedDB.open('frestovane-projects');
        opening.onsuccess = () => {
          const database = opening.result;
          const change = database.transaction('projects', 'readwrite');
          const records = change.objectStore('projects');
          records.getAll().onsuccess = ({ target }) => {
            // Takes the first record with that title. If there is none, reading its project throws
            // in this handler, which aborts the transaction and so rejects the promise.
            const record = (target as IDBRequest).result.find(
              ({ project }: { project: { title: string } }) => project.title === from,
            );
            records.put({
              ...record,
              dirty: true,
              project: { ...record.project, title: to, updatedAt: new Date().toISOString() },
            });
          };
          // Resolves when the transaction is complete, not already after the put, so a reload
          // right afterwards finds the change committed.
          change.oncomplete = () => resolve(database.close());
          change.onabort = () => reject(change.error);
        };
      }),
    [from, to],
  );
}

/**
 * Asks with the cookies of the page, so its user must be signed in. The session gives the id by
 * which the projects are fetched.
 */
async function titlesInCloud(page: Page): Promise<string[]> {
  const { user } = await (await page.request.get(`${studio.address}/api/session`)).json();
  const { projects } = await (await page.request.get(`${studio.address}/api/projects?userId=${user.id}`)).json();
  return projects.map(({ project }: { project: { title: string } }) => project.title).sort();
}
