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
