/*
 * Checks askStickerWorker against direct calls of the functions that it runs in the worker: equal
 * results, errors passed on, cancelling, and the way out when no worker starts. The direct calls
 * get pako's gzip, as the worker packs with it and the sizes must match.
 */
import { gzip } from 'pako';
import { expect, test, vi } from 'vitest';
import { prepareVectorExportPaths } from '../../paths/prepareVectorExportPaths';
import { emptyScene, shape, triangleClip } from '../../testing/vectorScenes';
import { estimateStickerSize } from '../estimateStickerSize';
import { exportTgs } from '../exportTgs';
import { askStickerWorker } from './askStickerWorker';

const project = { ...emptyScene, layers: [shape('rectangle', 256, 256, { clips: [triangleClip] })] };
/**
 * Never aborted; the test of cancelling has a controller of its own.
 */
const { signal } = new AbortController();

test('a sticker is checked and written beside the page, with the paths that the page has prepared', async () => {
  const prepared = await prepareVectorExportPaths(project);
  const report = await askStickerWorker('estimate', project, { prepared }, signal);
  expect(report).toEqual(estimateStickerSize(project, prepared, gzip));
  expect(report).toMatchObject({ valid: true, errors: [] });
  expect(await askStickerWorker('export', project, { prepared }, signal)).toEqual(
    exportTgs(project, { prepared }, gzip),
  );
});

test('a sticker that can’t be written says why', async () => {
  // The worker replies with the error's text, which the page's side throws anew.
  const written = askStickerWorker('export', { ...project, fps: 30 }, {}, signal);
  await expect(written).rejects.toThrow('Telegram animated stickers require 60 FPS.');
});

test('work that nobody waits for ends', async () => {
  const closing = new AbortController();
  const report = askStickerWorker('estimate', project, {}, closing.signal);
  // Aborts after the request is sent but before its answer is awaited.
  closing.abort();
  await expect(report).rejects.toThrow(expect.objectContaining({ name: 'AbortError' }));
});

test('where no worker starts, a sticker is made all the same', async () => {
  // Ignores the address it is given, so the real loading failure leads to the work being done on
  // the page.
  class MissingWorker extends Worker {
    constructor() {
      super('/missing.js', { type: 'module' });
    }
  }
  vi.stubGlobal('Worker', MissingWorker);
  const star = { ...emptyScene, layers: [shape('star', 256, 256)] };
  // Restores the global even if the export fails.
  const written = askStickerWorker('export', star, {}, signal).finally(() => vi.unstubAllGlobals());
  expect(await written).toEqual(exportTgs(star, {}, gzip));
});
