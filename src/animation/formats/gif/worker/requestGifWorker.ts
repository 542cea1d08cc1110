/*
 * Sends one request to the worker and turns whatever goes wrong into an error that the user can
 * read.
 */
import { askWorker, WorkerFailure } from '#basics';
import { exportCancelledError, throwIfExportAborted } from '../../exportCancelledError';
import type { GifWorkerReply, GifWorkerRequest } from './GifMessages';

/** Waits for the worker's answer. What is in `transfer` moves to the worker. */
export async function requestGifWorker(
  worker: Worker,
  request: GifWorkerRequest,
  signal: AbortSignal,
  transfer: Transferable[] = [],
  timeoutMs = 60_000,
): Promise<Exclude<GifWorkerReply, { error: string }>> {
  throwIfExportAborted(signal);
  try {
    const reply = await askWorker<GifWorkerReply>(worker, request, { signal, transfer, limitMs: timeoutMs });
    if ('error' in reply) throw new Error(reply.error);
    return reply;
  } catch (failure) {
    // An abort comes first, whatever the failure looks like.
    if (signal.aborted) throw exportCancelledError();
    // Reasons that the worker itself gave pass unchanged; only a worker that was late or failed
    // gets a new text.
    if (!(failure instanceof WorkerFailure)) throw failure;
    throw new Error(
      failure.fault === 'late'
        ? 'Кадр слишком сложный для этого устройства. Уменьшите размер проекта.'
        : 'Не удалось запустить локальный GIF-кодировщик.',
      { cause: failure },
    );
  }
}
