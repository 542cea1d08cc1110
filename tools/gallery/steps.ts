import { readFile } from 'node:fs/promises';
import { gunzipSync } from 'node:zlib';
import type { Page } from 'playwright';
import { sampleKit } from '#design/host/testing';
import { signIn } from './fillStudio';

/** The project that most screens show. */
export const star = 'Прыгающая звезда';

export function type(field: string, text: string) {
  return (page: Page) => page.getByLabel(field, { exact: true }).first().fill(text);
}

export function open(name: RegExp) {
  return (page: Page) => page.getByRole('button', { name }).or(page.getByRole('tab', { name })).first().click();
}

export function choose(before: string, name: string) {
  return (page: Page) => page.locator('select', { hasText: before }).first().selectOption(name);
}

export function keys(shortcut: string) {
  return (page: Page) => page.keyboard.press(shortcut);
}

/** Opens a file; without content its ending promises more than it holds. */
export function file(name: string, buffer = Buffer.from('?')) {
  return async (page: Page) => {
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Импорт SVG или проекта' }).first().click();
    await (await chooser).setFiles({ name, mimeType: '', buffer });
    await page.mouse.move(0, 0);
  };
}

/** Asks the assistant, in place of whom the gallery answers. */
export async function proposal(page: Page): Promise<void> {
  await page.route('**/api/ai/project/plan', (route) => {
    const packed = route.request().postDataBuffer() ?? '';
    const { context } = JSON.parse(gunzipSync(packed).toString());
    const { requestId, projectId, compositionId, projectFingerprint, document } = context;
    const { id: layerId } = document.layers.find(({ name }: { name: string }) => name === 'Звезда');
    const keys = [0, 1].map((time) => ({ time, value: time * 100 }));
    const operations = [
      { op: 'setKeyframes', layerId, property: 'opacity', keys },
      { op: 'addEffect', layerId, ref: 'shine', type: 'glow' },
    ];
    const request = { requestId, projectId, compositionId, projectFingerprint };
    return route.fulfill({
      json: { plan: { ...request, version: 1, summary: 'Звезда появится и засветится.', operations } },
    });
  });
  await page.locator('input[list]').fill('a-model');
  await page.locator('input[type=password]').fill('a-key');
  await page.locator('textarea').fill('Пусть звезда появится');
  await page.locator('textarea').press('Control+Enter');
  await page.getByRole('dialog').locator('ol').waitFor();
}

export async function brokenClip(page: Page): Promise<void> {
  const file = { name: 'film.mp4', mimeType: 'video/mp4', buffer: Buffer.from('?') };
  await page.getByRole('dialog').locator('input[type=file]').first().setInputFiles(file);
}

/** By a tap, or by a double click. */
export async function openProperty(page: Page): Promise<void> {
  await page.getByRole('button', { name: /^Позиция Y/ }).dblclick();
  await page.mouse.move(0, 0);
}

/** Desktops begin without the dock for keys, phones with it. */
export function keyMode(program: 'After Effects' | 'Alight Motion') {
  return async (page: Page) => {
    const button = page.getByRole('button', { name: /Режим ключей/ });
    const isChosen = (await button.getAttribute('aria-label'))?.endsWith(program);
    if (!isChosen) await button.click();
    await page.mouse.move(0, 0);
  };
}

/** As if another device had sent a newer version of the star. */
export async function changeInCloud(page: Page): Promise<void> {
  await page.route('**/api/projects/list?*', async (route) => {
    // The server would leave out what this device has.
    const { projects } = await (await route.fetch({ postData: { versions: {} } })).json();
    const item = projects.find(({ project }: { project: { title: string } }) => project.title === star);
    item.version++;
    item.project.updatedAt = new Date().toISOString();
    await route.fulfill({ json: { projects } });
  });
  // The way back home is still going on in the browser's history.
  await page.locator('[data-home-page]').waitFor();
  await page.waitForTimeout(500);
  await page.reload();
  await page.getByText('Есть разные версии').first().waitFor();
}

export async function wrongPassword(page: Page): Promise<void> {
  await page.locator('[name=email]').fill('anna@studio.test');
  await page.locator('[name=password]').fill('horse');
  await page.locator('form button').first().click();
}

/** The studio as it greets a new visitor. */
export async function welcomeAgain(page: Page): Promise<void> {
  await page.evaluate(() => localStorage.removeItem('vux-welcome:v1'));
  await page.reload();
  await page.getByRole('button', { name: 'Начать без входа' }).waitFor();
}

/** Beside the screen, as another window of the same browser. */
export function inOtherWindow(work: (page: Page) => Promise<unknown>) {
  return async (page: Page) => {
    const other = await page.context().newPage();
    await other.goto(new URL('/', page.url()).href);
    await other.locator('[data-home-page]').waitFor();
    await work(other);
    await other.close();
  };
}

/** Goes on as Anna, or as Vera, who has nothing yet. */
export function enter(name: 'anna' | 'vera') {
  return async (page: Page) => {
    await signIn(page, name);
    await page.reload();
    await page.locator('[data-home-page]').waitFor();
    await page.waitForTimeout(1000);
  };
}

export function says(text: string | RegExp) {
  return (page: Page) => page.getByText(text).first().waitFor({ state: 'attached' });
}

/** In a phone's low panels it would be out of sight. */
export function scrollTo(name: string) {
  return (page: Page) =>
    page
      .getByRole('button', { name })
      .first()
      .evaluate((button) => button.scrollIntoView({ block: 'start' }));
}

/** Opens the menu at the pointer. */
export function openMenuOn(name: string | RegExp) {
  return async (page: Page) => {
    await page.getByRole('button', { name, exact: true }).first().click({ button: 'right' });
    await page.getByRole('menu').waitFor();
  };
}

/** Another person has just removed what is edited here. */
export async function refuseEdits(page: Page): Promise<void> {
  await page.routeWebSocket(/./, (socket) => {
    const server = socket.connectToServer();
    socket.onMessage((message) => {
      const { type, operation } = JSON.parse(String(message));
      if (type !== 'operation') return server.send(message);
      const reason = 'Другой участник удалил этот слой.';
      socket.send(JSON.stringify({ type: 'error', message: reason, status: 409, operationId: operation.id }));
    });
  });
}

/** Comes back with the link that the dialog shows, as somebody who isn't in the project yet. */
export async function followInvitation(page: Page): Promise<void> {
  const link = await page.getByLabel('Ссылка приглашения').inputValue();
  await signIn(page, 'vera');
  await page.goto('about:blank');
  await page.goto(link);
  await page.getByRole('button', { name: 'Присоединиться' }).waitFor();
}

/** A file hangs over the window. */
export function dragFile(place: string) {
  return async (page: Page) => {
    const dataTransfer = await page.evaluateHandle(() => {
      const dragged = new DataTransfer();
      dragged.items.add(new File(['?'], 'star.svg', { type: 'image/svg+xml' }));
      return dragged;
    });
    await page.locator(place).first().dispatchEvent('dragover', { dataTransfer });
  };
}

export async function importKit(page: Page): Promise<void> {
  const buffer = Buffer.from(JSON.stringify(sampleKit()));
  await page.getByLabel('Импорт UI Kit').last().setInputFiles({ name: 'kit.json', mimeType: '', buffer });
  await page.getByText('Кнопки').first().waitFor();
}

export async function importPlugin(page: Page): Promise<void> {
  const sample = JSON.parse(await readFile('public/downloads/Grid.vuxextension.json', 'utf8'));
  const buffer = Buffer.from(JSON.stringify({ ...sample, id: 'rows', name: 'Ряды', author: 'Анна' }));
  await page.getByLabel('Импорт плагина').last().setInputFiles({ name: 'rows.json', mimeType: '', buffer });
  await page.getByText('Ряды').first().waitFor();
}

/** The only project there is. */
export async function deleteProject(page: Page): Promise<void> {
  await page.getByRole('button', { name: /^Действия: / }).click();
  await page.getByRole('menuitem', { name: 'Удалить' }).click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Удалить/ })
    .click();
  await page.getByRole('button', { name: /^Действия: / }).waitFor({ state: 'detached' });
}
