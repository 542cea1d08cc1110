import { afterAll, beforeAll, expect, test } from 'vitest';
import { dependencies } from '../package.json';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

test('the first page needs at most 250 KB of script, in a few files', async () => {
  const page = await studio.openPage();
  await page.getByRole('button', { name: 'Начать без входа' }).click();
  await page.waitForLoadState('networkidle');
  const sizes = await page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ name }) => name.endsWith('.js'))
      .map(({ encodedBodySize }) => encodedBodySize),
  );
  expect(sizes.length).toBeGreaterThan(0);
  expect(sizes.length).toBeLessThan(10);
  expect(sizes.reduce((sum, size) => sum + size)).toBeLessThan(250_000);
});

test('icons are no pictures without a name to a screen reader', async () => {
  const page = await studio.openPage();
  for (const name of ['Начать без входа', 'Создать анимацию', 'Создать проект', 'Фигуры', 'Звезда'])
    await page.getByRole('button', { name, exact: true }).click();
  const devtools = await page.context().newCDPSession(page);
  const { nodes } = await devtools.send('Accessibility.getFullAXTree');
  const pictures = nodes.filter(({ ignored, role }) => !ignored && role?.value === 'image');
  expect(pictures.map(({ name }) => name?.value)).toEqual(['Холст анимации']);
});

test('the build keeps styles and texts, which nobody imports by name', async () => {
  const page = await studio.openPage();
  await page.getByRole('combobox').selectOption('en');
  await page.getByRole('button', { name: 'Start without signing in' }).click();
  await page.getByRole('button', { name: 'Community' }).click();
  await page.getByRole('button', { name: 'Template feed' }).click();
  await page.getByRole('button', { name: 'Create template' }).first().waitFor();
  const ground = await page.locator('html').evaluate((html) => getComputedStyle(html).backgroundColor);
  expect(ground).toBe('rgb(255, 255, 255)');
});

test('a page whose script comes late shows no frame before it has its colours', async () => {
  const page = await studio.openPage();
  await page.route(/assets\/index-.*\.js/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 500));
    await route.continue();
  });
  await page.addInitScript(() =>
    requestAnimationFrame(() => {
      const { dataset } = document.documentElement;
      dataset.first = dataset.colorScheme ?? 'none';
    }),
  );
  await page.reload();
  await page.locator('html[data-first]').waitFor();
  expect(await page.locator('html').getAttribute('data-first')).toBe('light');
});

test('a browser that translates pages leaves the studio alone', async () => {
  const page = await studio.openPage({ script: `(${translate})()` });
  await page.getByRole('button', { name: 'Начать без входа' }).click();
  await page.getByRole('button', { name: 'Дизайн' }).click();
  await page.getByRole('button', { name: 'Новый дизайн' }).click();
  await page.getByRole('button', { name: 'Создать фрейм 512 × 512' }).click();
  await page.getByRole('button', { name: 'Фрейм', exact: true }).waitFor();
});

test('the page runs no script that a foreign drawing could bring into it', async () => {
  const page = await studio.openPage();
  await page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        let refused = 0;
        document.addEventListener('securitypolicyviolation', () => {
          if (++refused === 2) resolve();
        });
        const drawing = document.createElement('div');
        drawing.innerHTML = `<img src="data:," onerror="document.title = 'evil'"><a href="javascript:document.title = 'evil'"></a>`;
        document.body.append(drawing);
        drawing.querySelector('a')?.click();
      }),
  );
  expect(await page.title()).toBe('Frestovane');
});

test('whoever signs up can read what becomes of their data, and of whose work the studio is made', async () => {
  const page = await studio.openPage();
  await page.goto(`${studio.address}/auth/email?mode=sign-up&lang=en`);
  await page.getByLabel('Email').fill('anna@studio.test');
  const opening = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'Privacy policy' }).click();
  const policy = await opening;
  expect(await page.getByLabel('Email').inputValue()).toBe('anna@studio.test');
  await policy.getByRole('link', { name: 'Licenses' }).click();
  const notices = await policy.locator('body').innerText();
  const named = [...Object.keys(dependencies).map((name) => `/${name}/v/`), 'FreeType', 'Copyright (c) Devon Govett'];
  expect(named.filter((name) => !notices.includes(name))).toEqual([]);
});

/** As browsers do it: each text goes into elements of their own. */
function translate(): void {
  new MutationObserver(() => {
    const { body, documentElement } = document;
    if (!body || !documentElement.translate || document.querySelector('meta[name=google][content=notranslate]')) return;
    const texts = document.createTreeWalker(body, NodeFilter.SHOW_TEXT);
    const found: Node[] = [];
    while (texts.nextNode()) found.push(texts.currentNode);
    for (const text of found) {
      if (text.parentElement?.localName === 'font') continue;
      const translated = document.createElement('font');
      translated.textContent = text.nodeValue;
      text.parentNode?.replaceChild(translated, text);
    }
  }).observe(document, { childList: true, subtree: true });
}
