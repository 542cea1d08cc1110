/** A worker that writes one GIF. Whoever starts it also ends it. */
export function startGifWorker(): Worker {
  try {
    return new Worker(new URL('./gifWorker.ts', import.meta.url), { type: 'module' });
  } catch {
    throw new Error('Не удалось запустить локальный GIF-кодировщик. Выберите MP4 или другой браузер.');
  }
}
