import { IS_BROWSER } from '#design/scene';
import { checkFinishedFile, compressFigDataSync, type FigPackage } from './compressFigDataSync';
import { packOnDesktopHost } from './packOnDesktopHost';
import { runArchiveWorker } from './worker/runArchiveWorker';

/** Packs a .fig file in the app around the page or else beside the page, and makes sure that it will open again. */
export async function packFigFile(parts: FigPackage): Promise<Uint8Array> {
  const file = await packOnDesktopHost(parts);
  if (!file) return compressFigData(parts);
  checkFinishedFile(file);
  return file;
}

/** The same in a worker, or at once where there is none. */
export async function compressFigData(parts: FigPackage): Promise<Uint8Array> {
  const packed = IS_BROWSER && typeof Worker !== 'undefined' ? await runArchiveWorker(parts) : null;
  if (packed) return packed;
  const file = compressFigDataSync(parts);
  checkFinishedFile(file);
  return file;
}
