import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { chromium } from 'playwright';
import { expect, test } from 'vitest';

const worker = readFileSync(new URL('offlineWorker.js', import.meta.url), 'utf8');

test('without its server the page is the newest that was kept whole, though the worker is that of an older one', async () => {
  let version = 1;
  let isLastFileThere = true;
  let isAway = false;
  const server = createServer(({ url }, response) => {
    const page = { version: `v${version}`, files: ['/', `/assets/${version}.js`] };
    const isScript = url !== '/';
    if (url?.startsWith('/assets/') && !isLastFileThere) response.statusCode = 404;
    if (isAway) response.statusCode = 502;
    response.setHeader('Content-Type', isScript ? 'text/javascript' : 'text/html');
    response.end(isScript ? `globalThis.page = ${JSON.stringify(page)};${worker}` : `<title>${version}</title>`);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const browser = await chromium.launch({ executablePath: `${process.env.CHROMIUM}` });
  try {
    const page = await browser.newPage();
    await page.goto(`http://127.0.0.1:${(server.address() as AddressInfo).port}/`);
    /** Until the worker of the version that the server has is installed, or has failed. */
    const keepVersion = () =>
      page.evaluate(async () => {
        const registration = await navigator.serviceWorker.register('/offline.js');
        await registration.update().catch(() => {});
        const { installing } = registration;
        if (installing)
          await new Promise((resolve) => {
            installing.onstatechange = resolve;
          });
        await navigator.serviceWorker.ready;
      });
    await keepVersion();
    // The page that brought the worker along has its files, too.
    isLastFileThere = false;
    await expect.poll(() => page.evaluate(async () => (await fetch('/assets/1.js')).ok)).toBe(true);
    isLastFileThere = true;
    await page.reload();
    version = 2;
    await page.reload();
    await keepVersion();
    version = 3;
    isLastFileThere = false;
    await page.reload();
    await keepVersion();

    isAway = true;
    await page.reload();
    expect(await page.title()).toBe('2');

    server.closeAllConnections();
    await new Promise((resolve) => server.close(resolve));
    await page.reload();
    expect(await page.title()).toBe('2');
  } finally {
    await browser.close();
    server.close();
  }
});

test('a new version keeps the fonts that the one before had loaded', async () => {
  let version = 1;
  const server = createServer(({ url }, response) => {
    const isPage = url === '/';
    response.setHeader('Content-Type', isPage ? 'text/html' : 'text/javascript');
    response.end(
      isPage ? '' : `globalThis.page = ${JSON.stringify({ version: `v${version}`, files: ['/'] })};${worker}`,
    );
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
  const browser = await chromium.launch({ executablePath: `${process.env.CHROMIUM}` });
  try {
    const page = await browser.newPage();
    const openVersion = async () => {
      await page.goto(address);
      await page.evaluate(async () => {
        const registration = await navigator.serviceWorker.register('/offline.js');
        await registration.update();
      });
      // It begins once no page of the version before is open.
      await page.goto('about:blank');
      await page.goto(address);
      await expect.poll(() => page.evaluate(() => caches.keys())).toEqual([`v${version}`]);
    };
    await openVersion();
    await page.evaluate(() => fetch('/design-assets/Font.ttf'));
    version = 2;
    await openVersion();
    server.closeAllConnections();
    await new Promise((resolve) => server.close(resolve));
    expect(await page.evaluate(async () => (await fetch('/design-assets/Font.ttf')).ok)).toBe(true);
  } finally {
    await browser.close();
    server.close();
  }
});
