import type { FigPackage } from '../compressFigDataSync';
import type { ArchiveReply } from './archiveWorker';

/** Packs and checks one .fig file beside the page. */
export async function runArchiveWorker(parts: FigPackage): Promise<Uint8Array> {
  const worker = new Worker(new URL('./archiveWorker.ts', import.meta.url), { type: 'module' });
  try {
    const reply = await new Promise<ArchiveReply>((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data);
      worker.onerror = (event) => reject(new Error(event.message));
      worker.postMessage(parts);
    });
    if ('error' in reply) throw new Error(reply.error);
    return reply.file;
  } finally {
    worker.terminate();
  }
}
