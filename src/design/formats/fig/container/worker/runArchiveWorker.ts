import { askWorker, WorkerFailure } from '#basics';
import type { FigPackage } from '../compressFigDataSync';
import type { ArchiveReply } from './archiveWorker';

/** Packs and checks one .fig file beside the page; null when the worker doesn't start, as without a connection. */
export async function runArchiveWorker(parts: FigPackage): Promise<Uint8Array | null> {
  const worker = new Worker(new URL('./archiveWorker.ts', import.meta.url), { type: 'module' });
  try {
    const reply = await askWorker<ArchiveReply>(worker, parts);
    if ('error' in reply) throw new Error(reply.error);
    return reply.file;
  } catch (failure) {
    if (!(failure instanceof WorkerFailure)) throw failure;
    if (failure.fault === 'broken') return null;
    // What a worker can't do in minutes would hold the page as long.
    throw new Error('Не удалось сохранить дизайн. Повторите сохранение, не закрывая документ.', { cause: failure });
  } finally {
    worker.terminate();
  }
}
