/*
 * Holds the background check to the same report as a direct call of `estimateStickerSize`, and
 * makes sure that an abort settles its promise.
 */
import { expect, test } from 'vitest';
import { prepareVectorExportPaths } from '../paths/prepareVectorExportPaths';
import { emptyScene, shape, triangleClip } from '../testing/vectorScenes';
import { estimateStickerInBackground } from './estimateStickerInBackground';
import { estimateStickerSize } from './estimateStickerSize';

const project = { ...emptyScene, layers: [shape('rectangle', 256, 256, { clips: [triangleClip] })] };

test('a sticker is checked beside the page, with the paths that the page has prepared', async () => {
  const prepared = await prepareVectorExportPaths(project);
  const report = await estimateStickerInBackground(project, prepared);
  expect(report).toEqual(estimateStickerSize(project, prepared));
  expect(report).toMatchObject({ valid: true, errors: [] });
});

test('a check that nobody waits for ends', async () => {
  const closing = new AbortController();
  const report = estimateStickerInBackground(project, undefined, closing.signal);
  // The call has already added its abort listener when it returns, so this rejects the pending
  // promise with the signal's reason, by default a DOMException named AbortError.
  closing.abort();
  await expect(report).rejects.toThrow(expect.objectContaining({ name: 'AbortError' }));
});
