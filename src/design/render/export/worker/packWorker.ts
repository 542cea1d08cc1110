import { loadDrawingLibrary } from '#platform/drawing';
import { type PicturePixels, packPixels } from './packPixels';

/** Answers with nothing where it can't be done, and the page tries by itself. */
addEventListener('message', async ({ data }: MessageEvent<PicturePixels>) => {
  const packing = loadDrawingLibrary().then((drawing) => packPixels(drawing, data));
  postMessage((await packing.catch(console.warn)) ?? null);
});
