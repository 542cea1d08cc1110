/*
 * Builds .fig files in memory with `createFigFile` or `zipSync` and checks what `openFigArchive`
 * makes of them. The first two tests run `checkFigFile` before opening, for an archive and for a
 * bare document. The others cover repeated plugin entries, files that must be refused, and damage
 * written straight into the packed bytes.
 */
import { strToU8, zipSync } from 'fflate';
import { expect, test } from 'vitest';
import { decodeWholeRecord } from '../../kiwi/lazyRecords';
import { createFigFile } from '../../testing/createFigFile';
import type { NodeChange } from '../schema/FigRecords';
import { checkFigFile } from './checkFigFile';
import { openFigArchive } from './openFigArchive';
import { readZipEntries } from './readZipEntries';

const frame: NodeChange = { guid: { sessionID: 0, localID: 1 }, type: 'FRAME', name: 'Home', opacity: 0.5 };
const picture = Uint8Array.of(1, 2, 3);
/**
 * The first eight bytes are the PNG signature, which is all that `isPng` compares.
 */
const png = Uint8Array.of(0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 7);

test('a written file passes the check and opens with all that was put into it', () => {
  // `images/ab` is there twice but must come out once, because `readZipEntries` refuses an archive
  // that repeats a name.
  const images = [
    { name: 'images/ab', data: picture },
    { name: 'images/cd', data: png },
    { name: 'images/ab', data: picture },
  ];
  const file = createFigFile([frame], { metaJSON: '{"app":"тест"}', thumbnailPNG: png, images, figKiwiVersion: 48 }, [
    picture,
  ]);
  checkFigFile(file);
  const names = Array.from(readZipEntries(file), ({ name, isDeflated }) => [name, isDeflated]);
  expect(names).toEqual([
    ['canvas.fig', false],
    ['thumbnail.png', false],
    ['meta.json', true],
    ['images/ab', false],
    ['images/cd', false],
  ]);
  const { figSchemaDeflated, ...opened } = openFigArchive(file, { NodeChange: ['guid', 'type'] });
  expect(opened).toEqual({
    nodeChanges: [{ guid: frame.guid, type: 'FRAME' }],
    blobs: [picture],
    figKiwiVersion: 48,
    images: [
      ['ab', picture],
      ['cd', png],
    ],
    thumbnailPNG: png,
    metaJSON: '{"app":"тест"}',
  });
  // The name and opacity left out by the kept fields can still be decoded from the record.
  expect(decodeWholeRecord(opened.nodeChanges[0])).toEqual(frame);
});

test('a document without an archive brings its thumbnail along', () => {
  const [canvas] = readZipEntries(createFigFile([frame]));
  // Two chunks follow the message, each after a little-endian length: one byte 9, then the
  // picture. The first is no PNG, so the thumbnail must be found by its signature and not by its
  // place.
  const file = Uint8Array.of(...canvas.packed, 1, 0, 0, 0, 9, png.length, 0, 0, 0, ...png);
  checkFigFile(file);
  expect(openFigArchive(file)).toMatchObject({ nodeChanges: [frame], images: [], thumbnailPNG: png, metaJSON: null });
});

test('entries of plugins that are there twice are read once', () => {
  const entry = { pluginID: '1', key: 'a', value: 'x' };
  const other = { ...entry, key: 'b' };
  const launch = { pluginID: '1', command: 'run' };
  const node = { ...frame, pluginData: [entry, other, entry], pluginRelaunchData: [launch, launch] };
  const [read] = openFigArchive(createFigFile([node])).nodeChanges;
  expect(read).toEqual({ ...frame, pluginData: [entry, other], pluginRelaunchData: [launch] });
});

test.each([
  ['no records', createFigFile([]), 'No nodes found in .fig file'],
  [
    'pictures and texts alone',
    zipSync({ 'thumbnail.png': png, 'meta.json': strToU8('{}') }),
    'No canvas data found in .fig file. Entries: thumbnail.png, meta.json',
  ],
  ['an entry that is no document', zipSync({ 'notes.txt': strToU8('Hello') }), 'Invalid fig-kiwi container'],
])('a file with %s does not open', (_, file, message) => {
  expect(() => openFigArchive(file)).toThrow(message);
});

test('damage in the packed document is told as such', () => {
  const file = createFigFile([frame]);
  const [{ packed }] = readZipEntries(file);
  // `packed` is a view into `file`, so writing to it damages the file itself. The message starts
  // after 12 bytes of header, two lengths of 4 and the schema, hence 20 + `schemaLength`.
  const schemaLength = new DataView(packed.buffer, packed.byteOffset).getUint32(12, true);
  packed.fill(255, 20 + schemaLength);
  expect(() => openFigArchive(file)).toThrow('Failed to decompress fig-kiwi data chunk');
  // Byte 15 is the highest of the schema length, so 1 adds 16,777,216 to it, far more than
  // remains.
  packed[15] = 1;
  expect(() => openFigArchive(file)).toThrow(
    /Corrupted .fig file: chunk at offset 12 declares length \d+ but only \d+ bytes remain/,
  );
});
