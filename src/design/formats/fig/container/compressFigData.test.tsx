/*
 * Packs a small design and opens it again to see that its content survives, both on the usual way
 * and through a host window that offers its own packer. It also checks that a result which
 * couldn't be opened is rejected.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createFigPackage } from '../../testing/createFigFile';
import { packFigFile } from './compressFigData';
import { compressFigDataSync } from './compressFigDataSync';
import { openFigArchive } from './openFigArchive';

const picture = { name: 'images/a', data: Uint8Array.of(1, 2) };
const parts = createFigPackage([{ type: 'FRAME', name: 'Home' }], { images: [picture], figKiwiVersion: 48 });
const opened = { nodeChanges: [{ name: 'Home' }], images: [['a', Uint8Array.of(1, 2)]], figKiwiVersion: 48 };

afterEach(() => vi.unstubAllGlobals());

test('a file is packed beside the page, which keeps its pictures', async () => {
  expect(openFigArchive(await packFigFile(parts))).toMatchObject(opened);
  // A buffer that is transferred to another thread is empty afterwards, so this shows that the
  // page's picture wasn't given away.
  expect(picture.data).toEqual(Uint8Array.of(1, 2));
});

test('what would not open again is not saved', async () => {
  // The picture alone fills the 16 MB, so the rest of the archive takes it over the limit.
  const tooLarge = { name: 'images/b', data: new Uint8Array(2 ** 24) };
  await expect(packFigFile({ ...parts, images: [tooLarge] })).rejects.toThrow(
    'Дизайн занял бы 17 МБ, а может занимать до 16 МБ.',
  );
  await expect(packFigFile({ ...parts, kiwiData: Uint8Array.of(99) })).rejects.toThrow('Неизвестное поле в .fig.');
});

test('the desktop app packs the file where it can', async () => {
  // This packer adds a "b" to each picture's name. Finding "ab" below proves that the host did the
  // packing, and the version 48 shows that the default of 101 wasn't used.
  const host: HostWindow = {
    async build_fig_file({ thumbnailPng, metaJson, images, figKiwiVersion = 101, ...chunks }) {
      return compressFigDataSync({
        schemaDeflated: Uint8Array.from(chunks.schemaDeflated),
        kiwiData: Uint8Array.from(chunks.kiwiData),
        thumbnailPNG: Uint8Array.from(thumbnailPng),
        metaJSON: metaJson,
        images: images.map(({ name, data }) => ({ name: `${name}b`, data: Uint8Array.from(data) })),
        figKiwiVersion,
      });
    },
  };
  vi.stubGlobal('BrindlarcWindow', host);
  expect(openFigArchive(await packFigFile(parts))).toMatchObject({ ...opened, images: [['ab', picture.data]] });
});

type HostWindow = NonNullable<typeof globalThis.BrindlarcWindow>;
