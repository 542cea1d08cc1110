import { expect, test } from 'vitest';
import { escapeMarkup } from '../drawing/markup';
import { sanitizeSvgCss } from './sanitizeSvgCss';

const openings = ['', '"', "'", '(', '[', '/*', 'url(', '("', 'url(#a'];
const closings = ['', '"', "'", ')', ']', '*/', '")'];
const resources = ['url(/asked)', "image-set('/asked' 1x)", 'url(\u00a0#asked)'];

/** Every way of leaving a rule open so that the next one's selector becomes a declaration in it; each with an address of its own. */
const sheets = openings
  .flatMap((opening) => closings.map((closing) => [opening, closing]))
  .flatMap(([opening, closing]) =>
    resources.map((resource) => `svg{fill:${opening}}\n${closing};mask:${resource};b{fill:red;mask:${resource}}`),
  )
  .map((sheet, index) => sheet.replaceAll('/asked', `/asked/${index}`));

test('what is kept of a hostile style sheet loads nothing, even inside the page', async () => {
  const asked: string[] = [];
  const observer = new PerformanceObserver((list) => asked.push(...list.getEntries().map((entry) => entry.name)));
  observer.observe({ type: 'resource' });
  const requests = () => asked.filter((address) => /asked|%C2%A0/.test(address));

  for (const sheet of sheets) show(`<svg><style>${escapeMarkup(sanitizeSvgCss(sheet))}</style></svg>`);
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(requests()).toEqual([]);

  for (const sheet of sheets) show(`<svg><style>${escapeMarkup(sheet)}</style></svg>`);
  await expect.poll(() => requests().length, 'as it came, it does').toBeGreaterThan(10);
  observer.disconnect();
});

/** Apart from the others, so that style sheets don't mix. */
function show(markup: string): void {
  const host = document.body.appendChild(document.createElement('div'));
  host.attachShadow({ mode: 'open' }).innerHTML = markup;
}
