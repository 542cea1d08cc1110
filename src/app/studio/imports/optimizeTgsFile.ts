/*
 * Reads a sticker file, has code that is loaded on demand compress it, and gives the result to the
 * host to save. A flag in the store stays up until the run ends, also when a step fails, and the
 * failure goes on to the caller.
 */
import { translate } from '#platform';
import type { Studio } from '../Studio';
import { checkFileSize } from './checkFileSize';

/** Saves a sticker from outside again, compressed as far as Telegram's rules allow. */
export async function optimizeTgsFile(studio: Studio, file: File): Promise<void> {
  studio.store.setState({ isOptimizingSticker: true });
  try {
    // Comes first, so that a file that is too large is neither read nor compressed.
    checkFileSize(file, 2_000_000, 'Файл больше 2 МБ.');
    const { optimizeExternalTgs } = await studio.rooms.load('formats');
    const { bytes, report } = await optimizeExternalTgs(new Uint8Array(await file.arrayBuffer()));
    const sticker = new Blob([bytes], { type: 'application/x-tgsticker' });
    await studio.services.host.saveBlob(sticker, `${file.name.replace(/\.tgs$/i, '')}-optimized.tgs`);
    // A kilobyte has 1024 bytes here: 20,000 bytes show as 19.5.
    const size = (bytes.byteLength / 1024).toFixed(1);
    studio.pages.notify(translate('Оптимизировано: {v0} КБ. {v1}', { v0: size, v1: report.warnings.join(' ') }));
  } finally {
    studio.store.setState({ isOptimizingSticker: false });
  }
}
