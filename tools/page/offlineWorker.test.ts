/*
 * Runs the offline worker in a real Chromium against a small HTTP server within the test's own
 * process. Each test changes a few variables between page loads, and the server then answers as
 * another version, without a file, with an error or with foreign text. The worker's real source is
 * served behind a made-up `page` global. Titles, texts and cache names tell which version
 * answered. The steps of a test build on the caches and workers that earlier steps left, so their
 * order counts.
 */
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { chromium } from 'playwright';
import { expect, test } from 'vitest';

const worker = readFileSync(new URL('offlineWorker.js', import.meta.url), 'utf8');

/**
 * The worker accepts a page for installing only if its text holds the address of the version's
 * script; the title tells a test which page it got.
 */
const pageOf = (version: number) =>
  `<title>${version}</title><script type="module" src="/assets/${version}.js"></script>`;
const scriptOf = (version: number) => `document.documentElement.dataset.version = '${version}'`;

/** A script that belongs to every version, and is kept once somebody has used it. */
const rarelyNeeded = 9;

/** As the build writes it. */
function workerOf(version: number): string {
  const script = `/assets/${version}.js`;
  const sumOf = (each: number) => createHash('sha256').update(scriptOf(each)).digest('base64');
  // Sums are made as the worker makes them: SHA-256 in Base64. Script 9 has a sum but isn't in
  // `files`, so installing leaves it out and its first request loads it.
  const sums = { [script]: sumOf(version), [`/assets/${rarelyNeeded}.js`]: sumOf(rarelyNeeded) };
  // The assignment stands first because the worker's text reads `page` at once. With the version
  // in it the text differs, and the browser takes it for a new worker.
  return `globalThis.page = ${JSON.stringify({ version: `v${version}`, files: ['/', script], sums, script })};${worker}`;
}

/** What the server of a version has under an address. */
function answerWith(response: ServerResponse, url: string | undefined, version: number): void {
  response.setHeader('Content-Type', url === '/' ? 'text/html' : 'text/javascript');
  const asset = /^\/assets\/(\d)/.exec(`${url}`);
  // Any other address gets the worker's text, even a font's: as it isn't HTML, the worker keeps it
  // all the same.
  response.end(asset ? scriptOf(Number(asset[1])) : url === '/' ? pageOf(version) : workerOf(version));
}

test('without its server the page is the newest that was kept whole, though the worker is that of an older one', async () => {
  let version = 1;
  let isLastFileThere = true;
  let isAway = false;
  const server = createServer(({ url }, response) => {
    if (url?.startsWith('/assets/') && !isLastFileThere) response.statusCode = 404;
    // Only the status changes. A 502 still carries the page of version 3, so a worker that passed
    // it on would show the title 3.
    if (isAway) response.statusCode = 502;
    answerWith(response, url, version);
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
        // Registering the same address again doesn't look for a changed script; `update` does.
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
    // The server now answers 404 here, so `ok` means that the worker gave its kept file. It may
    // claim the page a little after `ready`, hence the polling.
    await expect.poll(() => page.evaluate(async () => (await fetch('/assets/1.js')).ok)).toBe(true);
    isLastFileThere = true;
    await page.reload();
    version = 2;
    await page.reload();
    await keepVersion();
    version = 3;
    // Version 2 is kept whole, but waits while this page belongs to the worker of version 1.
    // Version 3 stores its page, then fails at its script, so its cache lacks the mark of a whole
    // one and the worker passes it over for that of 2.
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
  const server = createServer(({ url }, response) => answerWith(response, url, version));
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
        // Only what has all its files can begin.
        while (registration.installing) await new Promise((resolve) => setTimeout(resolve, 50));
      });
      // It begins once no page of the version before is open.
      await page.goto('about:blank');
      await page.goto(address);
      // The worker copies fonts before it deletes an old cache, so once the new name stands alone,
      // the copying is over.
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

test('what a network answers in the server’s place is neither kept as a file of the studio nor shown instead of it, unless people can sign in there', async () => {
  let lie: { status: number; text: string; to: RegExp } | undefined;
  const server = createServer(({ url }, response) => {
    if (!lie?.to.test(`${url}`)) return answerWith(response, url, 1);
    // The browser's own cache may go on giving a false script after the server has stopped, so the
    // worker has to ask once more past that cache.
    const caching = url === '/' ? 'no-store' : 'max-age=1000';
    response.writeHead(lie.status, { 'Content-Type': 'text/html', 'Cache-Control': caching });
    response.end(lie.text);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const browser = await chromium.launch({ executablePath: `${process.env.CHROMIUM}` });
  try {
    const page = await browser.newPage();
    const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
    lie = { status: 200, text: scriptOf(1).slice(0, 9), to: /assets/ };
    await page.goto(address);
    const install = () =>
      page.evaluate(async () => {
        const { installing } = await navigator.serviceWorker.register('/offline.js');
        return new Promise((resolve) => {
          if (installing) installing.onstatechange = () => resolve(installing.state);
        });
      });
    expect(await install()).toBe('redundant');
    lie = undefined;
    expect(await install()).toBe('installed');
    await expect.poll(() => page.evaluate(() => navigator.serviceWorker.controller?.state)).toBe('activated');
    await page.reload();
    expect(await page.evaluate(() => document.documentElement.dataset.version)).toBe('1');

    // A virus scanner that adds a line to each script shuts nobody out.
    const readRarelyNeeded = () =>
      page.evaluate(async (name) => (await fetch(`/assets/${name}.js`)).text(), rarelyNeeded);
    lie = { status: 200, text: `${scriptOf(rarelyNeeded)};`, to: /assets/ };
    expect(await readRarelyNeeded()).toBe(lie.text);
    lie = undefined;
    // Had the altered script been stored at the first reading, it would come back here.
    expect(await readRarelyNeeded()).toBe(scriptOf(rarelyNeeded));

    // A 404, or a 403 without form or script, gives way to the kept page; a form with 403 and a
    // page with 200 are shown.
    for (const [status, text, title] of [
      [404, '<title>Not found</title>', '1'],
      [403, '<title>Forbidden</title>', '1'],
      [403, '<title>Sign in</title><form></form>', 'Sign in'],
      [200, '<title>Hotel</title>', 'Hotel'],
    ] as const) {
      lie = { status, text, to: /^\/$/ };
      await page.goto(address);
      expect(await page.title()).toBe(title);
    }
  } finally {
    await browser.close();
    server.close();
  }
});
