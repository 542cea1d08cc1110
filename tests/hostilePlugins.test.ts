/*
 * Runs plugins that misbehave on purpose and checks that the studio around them holds. One tries
 * many ways out, one creates layers that are very heavy to paint, and one fills the memory.
 * runPlugin opens a fresh page, imports the given code as a plugin and starts it, then hands back
 * the page, on which the test reads what the studio says. Each test closes its browser context at
 * the end, as the browser is shared by the whole file.
 */
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { createEffect } from '#animation/document';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  // Scripts reach the end of their memory soon, and not that of the machine.
  studio = await openStudio({}, ['--js-flags=--max-old-space-size=500']);
});
afterAll(() => studio.close());

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Draws a star, and runs a plugin on it. */
async function runPlugin(body: string): Promise<Page> {
  const page = await studio.openPage();
  // The star gives the plugin a layer to work on; the test with the heavy layers copies it.
  for (const name of ['Начать без входа', 'Создать анимацию', 'Создать проект', 'Фигуры', 'Звезда'])
    await button(page, name).first().click();
  await button(page, 'Меню проекта').click();
  await page.getByRole('menuitem', { name: 'Плагины редактора' }).click();
  const plugin = {
    format: 'frestovane-plugin',
    apiVersion: 1,
    id: 'fiend',
    name: 'Бес',
    description: 'Вредит.',
    author: 'Бес',
    version: '1',
    commands: [{ id: 'go', name: 'Навредить' }],
    code: `vux.onCommand(async () => { ${body} });`,
  };
  const file = { name: 'a.vuxextension.json', mimeType: '', buffer: Buffer.from(JSON.stringify(plugin)) };
  await page.getByLabel('Импорт плагина').last().setInputFiles(file);
  await button(page, 'Навредить').click();
  // A fresh profile has given no age yet, so the question is answered on every run.
  await page.getByLabel('Укажите свою возрастную группу').selectOption('18+');
  await button(page, 'Подтвердить').click();
  return page;
}

test('a plugin that knocks on every door reaches nobody', async () => {
  let calls = 0;
  // Counts bare connections, so a request counts even if its answer would be refused or never
  // come.
  const listener = createServer((socket) => {
    calls++;
    socket.destroy();
  }).listen(0, '127.0.0.1');
  // Port 0 lets the system pick a free one, which can be read only after listening has begun.
  await once(listener, 'listening');
  const address = `127.0.0.1:${(listener.address() as AddressInfo).port}`;
  // Each door throws or rejects while it is shut, and its name is kept only if it gets through.
  // The error at the end carries the list out to the page: with fetch and blob open it would read
  // "Открыто: fetch,blob".
  const page = await runPlugin(`
    const web = 'http://${address}/', socket = 'ws://${address}/';
    const opened = (kind, at) => new Promise((open, fail) => Object.assign(new kind(at), { onopen: open, onerror: fail }));
    const script = (text) => URL.createObjectURL(new Blob([text], { type: 'text/javascript' }));
    const doors = {
      fetch: () => Object.getPrototypeOf(Object.getPrototypeOf(self)).fetch.call(self, web),
      request: () => { const request = new XMLHttpRequest(); request.open('GET', web, false); request.send(); },
      socket: () => opened(WebSocket, socket),
      stream: () => new WebSocketStream(socket).opened,
      events: () => opened(EventSource, web),
      module: () => import(web),
      data: () => import('data:text/javascript,'),
      blob: () => import(script('import ' + JSON.stringify(web))),
      font: () => new FontFace('a', 'url(' + web + ')').load(),
      code: () => eval('1'),
      maker: () => (async () => {}).constructor('return 1')(),
      files: () => navigator.storage.getDirectory(),
      page: () => parent.document,
      self: () => new self.constructor(),
    };
    const open = [];
    for (const [name, enter] of Object.entries(doors)) try { await enter(); open.push(name); } catch {}
    throw new Error('Открыто: ' + open.join());
  `);
  // The match is exact, so the name of a single open door after the colon would keep this text
  // from being found.
  await page.getByText('Плагин «Бес»: Открыто:', { exact: true }).waitFor();
  // A door can throw and still have sent something, so the connections are checked apart from the
  // list.
  expect(calls).toBe(0);
  listener.close();
  await page.context().close();
});

test('layers that would take a minute to paint leave the editor usable, and go with one undo', async () => {
  const effects = JSON.stringify([createEffect('vignette')]);
  // Parsed as HTML, this name would remove the body. Finding "onerror" as text further down shows
  // that it is displayed as written. Both values go through JSON so that their quotes survive
  // inside the plugin's source.
  const name = JSON.stringify('<img src="" onerror="document.body.remove()">');
  const page = await runPlugin(`
    const { layers: [layer] } = await vux.getDocument();
    const vast = { ...layer, name: ${name}, width: 5000, height: 5000, effects: ${effects} };
    await vux.createLayers(Array.from({ length: 199 }, () => vast));
  `);
  await page.getByText('Команда выполнена').waitFor();
  await button(page, 'Закрыть').last().click();
  await page.getByText('Эффекты рисуются слишком долго').waitFor();
  const vast = page.getByText('onerror');
  // Without this check, the zero after the undo would also be reached if the layers had never been
  // there.
  expect(await vast.count()).toBeGreaterThan(0);
  await page.keyboard.press('Control+z');
  await expect.poll(() => vast.count()).toBe(0);
  // The star was drawn before the plugin ran, so it must outlast the undo.
  await page.getByText('Звезда').first().waitFor();
  await page.context().close();
});

test('a plugin that takes all memory brings down nothing but itself', async () => {
  // Each round adds 10,000 fractional numbers of 8 bytes, about 80 kB, and the outer array holds
  // on to them all, so nothing can be freed.
  const page = await runPlugin('const all = []; for (;;) all.push(new Array(10_000).fill(all.length + 0.5));');
  // Playwright gives a page up as soon as any frame of it has ended so.
  const studioPage = await page.context().newCDPSession(page);
  // Joins the texts of all status elements, so the expected sentence is found whichever of them
  // shows it.
  const notices = `Array.from(document.querySelectorAll('[role=status]'), (notice) => notice.textContent).join()`;
  const said = async () => (await studioPage.send('Runtime.evaluate', { expression: notices })).result.value;
  await expect.poll(said, { timeout: 60_000 }).toContain('Плагин остановлен после 5 секунд. Изменения не применены.');
  await page.context().close();
});
