import { exportCancelledError, throwIfExportAborted } from '../../exportCancelledError';
import type { GifWorkerReply, GifWorkerRequest } from './GifMessages';

/** Waits for the worker's answer; only a finished GIF comes with a buffer. What is in `transfer` moves to the worker. */
export async function requestGifWorker(
  worker: Worker,
  request: GifWorkerRequest,
  signal: AbortSignal,
  transfer: Transferable[] = [],
  timeoutMs = 60_000,
): Promise<ArrayBuffer | undefined> {
  throwIfExportAborted(signal);
  const waiting = new AbortController();
  const until = { signal: waiting.signal };
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    return await new Promise((resolve, reject) => {
      const fail = (message: string) => reject(new Error(message));
      const receive = ({ data: reply }: MessageEvent<GifWorkerReply>) => {
        if ('error' in reply) fail(reply.error);
        else resolve('buffer' in reply ? reply.buffer : undefined);
      };
      worker.addEventListener('message', receive, until);
      worker.addEventListener('error', () => fail('Не удалось запустить локальный GIF-кодировщик.'), until);
      signal.addEventListener('abort', () => reject(exportCancelledError()), until);
      timer = setTimeout(() => fail('Кадр слишком сложный для этого устройства. Уменьшите размер проекта.'), timeoutMs);
      worker.postMessage(request, transfer);
    });
  } finally {
    clearTimeout(timer);
    waiting.abort();
  }
}
