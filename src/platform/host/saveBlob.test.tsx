/*
 * Checks the way without a shell, where a link is clicked to download the file. The click is
 * replaced, so nothing is really saved.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { saveBlob } from './saveBlob';

afterEach(() => vi.useRealTimers());

test('a browser downloads the file, whose address is released half a minute later', async () => {
  // Only `setTimeout` is faked, so `fetch` still works. The first download has no pause to wait
  // out and isn't held up.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const links: HTMLAnchorElement[] = [];
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    links.push(this);
  });
  await expect(saveBlob(new Blob(['звезда']), 'звезда.svg')).resolves.toBe('download');
  click.mockRestore();
  expect(links.map(({ download }) => download)).toEqual(['звезда.svg']);
  // At 29,999 ms the address still gives the file; one more millisecond reaches 30,000 and
  // releases it.
  vi.advanceTimersByTime(29_999);
  expect(await (await fetch(links[0].href)).text()).toBe('звезда');
  vi.advanceTimersByTime(1);
  await expect(fetch(links[0].href)).rejects.toThrow();
});

test('within another app it is tried, and told that it most likely fails', async () => {
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {});
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Mozilla/5.0 (Linux; Android 14; Pixel 8; wv)');
  await expect(saveBlob(new Blob(['звезда']), 'звезда.svg')).rejects.toThrow('Откройте её в обычном браузере.');
  // The error comes after the click, so the download was tried all the same.
  expect(click).toHaveBeenCalledTimes(1);
});
