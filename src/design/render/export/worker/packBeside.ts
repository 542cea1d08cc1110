import type { CanvasKit } from 'canvaskit-wasm';
import { askWorker } from '#basics';
import { type PicturePixels, packPixels } from './packPixels';

/** Has the picture packed as a PNG beside the page, or by the page where no worker can do it. */
export async function packBeside(drawing: CanvasKit, picture: PicturePixels): Promise<Uint8Array | null> {
  const worker =
    typeof Worker === 'undefined' ? null : new Worker(new URL('./packWorker.ts', import.meta.url), { type: 'module' });
  try {
    const png = worker && (await askWorker<Uint8Array | null>(worker, picture).catch(console.warn));
    return png ?? packPixels(drawing, picture);
  } finally {
    worker?.terminate();
  }
}
