/*
 * Checks in a real Firefox that a picture from `loadSvgPicture` can be drawn at once with the
 * images nested in it, one placed directly and one inside a filter. A small local server gives the
 * page, its service worker and the module compiled from source. `drawTwice` travels to the page as
 * text and sends back the colours it read.
 */
import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { transformWithOxc } from 'vite';
import { expect, onTestFinished, test } from 'vitest';
import { openFirefox } from './openFirefox';

const source = new URL('../../src/animation/formats/frames/loadSvgPicture.ts', import.meta.url);

/** What a page does that a service worker keeps, as the studio's does from its first visit on. The answer is the colour in the middle of each picture. */
async function drawTwice(loadSvgPicture: (svg: string) => Promise<HTMLImageElement>): Promise<number[][]> {
  await navigator.serviceWorker.register('/worker.js');
  // Registering doesn't yet put the page under the worker; `controller` stays null until the
  // worker's `clients.claim` takes effect.
  while (!navigator.serviceWorker.controller) await new Promise((resolve) => setTimeout(resolve, 20));
  // This drawing stands in an attribute of the outer one, where XML allows no bare `<`. The parser
  // turns each `&lt;` back before the address is read.
  const inner = (color: string) =>
    `data:image/svg+xml,&lt;svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'>&lt;path fill='${color}' d='M0 0h9v9H0'/>&lt;/svg>`;
  const context = new OffscreenCanvas(9, 9).getContext('2d');
  const colors: number[][] = [];
  for (const drawing of [
    `<image width="9" height="9" href="${inner('red')}"/>`,
    `<filter id="f"><feImage href="${inner('lime')}"/></filter><path d="M0 0h9v9H0" filter="url(#f)"/>`,
  ]) {
    context?.drawImage(
      await loadSvgPicture(`<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9">${drawing}</svg>`),
      0,
      0,
    );
    // Pixel 4, 4 is the middle of the 9 by 9 canvas, as red, green, blue and opacity.
    colors.push([...(context?.getImageData(4, 4, 1, 1).data ?? [])]);
  }
  return colors;
}

test('in Firefox the first frame has its artwork and effects, also once a service worker keeps the studio', async ({
  skip,
}) => {
  const firefox = await openFirefox();
  if (!firefox) return skip('Firefox isn’t installed.');
  onTestFinished(firefox.close);
  const { code } = await transformWithOxc(await readFile(source, 'utf8'), source.pathname);
  const files: Record<string, string> = {
    '/worker.js': 'onactivate = (event) => event.waitUntil(clients.claim()); onfetch = () => {};',
    '/loadSvgPicture.js': code,
  };
  const server = createServer(({ url = '' }, response) => {
    response.setHeader('Content-Type', url in files ? 'text/javascript' : 'text/html');
    response.end(files[url] ?? '<title>Pictures</title>');
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => void server.close());
  const { port } = server.address() as AddressInfo;
  // Only the function's own text is sent, so `drawTwice` can use nothing declared outside it.
  const drawing = `(${drawTwice})((await import('/loadSvgPicture.js')).loadSvgPicture)`;
  expect(await firefox.ask(`http://127.0.0.1:${port}/`, drawing)).toEqual([
    [255, 0, 0, 255],
    [0, 255, 0, 255],
  ]);
});
