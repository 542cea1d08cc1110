/*
 * Checks which pictures and which thumbnail a packed file gets, and which page is chosen to show
 * it.
 */
import { expect, test } from 'vitest';
import { hashImageBytes } from '../images/imageBytes';
import { validateImageSize } from '../images/imageLimits';
import { buildFigArchiveExtras, findFigThumbnailPageId } from './archiveExtras';

test('a file has each picture once, by the hash of its bytes, and a thumbnail in any case', () => {
  const [first, second] = [Uint8Array.of(1), Uint8Array.of(2)];
  // "c" is a copy of the bytes of "a", so both get the same hash and one entry is left. "b" has a
  // known hash, which is used as it stands.
  const images = new Map([
    ['a', first],
    ['b', second],
    ['c', first.slice()],
  ]);
  const { thumbnailPNG, metaJSON, images: entries } = buildFigArchiveExtras(images, new Map([['b', 'known']]));
  expect(entries).toEqual([
    { name: `images/${hashImageBytes(first)}`, data: first },
    { name: 'images/known', data: second },
  ]);
  expect(validateImageSize(thumbnailPNG)).toEqual({ mime: 'image/png', width: 1, height: 1 });
  expect(metaJSON).toMatch(/^{"version":1,"app":"Quirefield","createdAt":"[\d-]+T[\d:.]+Z"}$/);
});

// An exact match after trimming and lowercasing beats an earlier page that merely contains the
// word.
test.each([
  [['Cover page', ' COVER '], 1],
  [['Home', 'My cover'], 1],
  [['Home'], undefined],
])('of the pages %j the thumbnail shows %s', (names, index) => {
  const pages = names.map((name, id) => ({ id: `${id}`, name }));
  expect(findFigThumbnailPageId(pages)).toBe(index?.toString());
});
