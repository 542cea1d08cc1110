/*
 * Runs the check against a stubbed `document` and `fetch`, with one row for each pair of answers
 * to the script and to the page.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { isOutdated } from './isOutdated';

afterEach(() => void vi.unstubAllGlobals());

const pageWith = (script: string) => new Response(`<script type="module" src="/assets/${script}.js"></script>`);
const notFound = () => new Response(null, { status: 404 });

test.each([
  ['has this page’s script', new Response(), pageWith('this'), false],
  ['has a page with another script', notFound(), pageWith('newer'), true],
  ['is away, so that the kept page would open', notFound(), pageWith('this'), false],
  ['is away, and no page is kept', notFound(), notFound(), undefined],
])('whether a page is outdated when its server %s', async (_, script, page, expected) => {
  vi.stubGlobal('document', { querySelector: () => ({ src: 'https://studio.test/assets/this.js' }) });
  // Only `/` gets the page. After a 404, a page naming `newer.js` lacks the path
  // `/assets/this.js`, hence true; one naming `this.js` gives false.
  vi.stubGlobal('fetch', async (address: string) => (address === '/' ? page : script));
  expect(await isOutdated()).toBe(expected);
});
