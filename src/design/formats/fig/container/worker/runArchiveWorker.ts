import type { FigPackage } from '../compressFigDataSync';
import type { ArchiveReply } from './archiveWorker';

/** Packs and checks one .fig file beside the page; null when the worker doesn't start, as without a connection. */
export async function runArchiveWorker(parts: FigPackage): Promise<Uint8Array | null> {
  const worker = new Worker(new URL('./archiveWorker.ts', import.meta.url), { type: 'module' });
  try {
    const reply = await new Promise<ArchiveReply | null>((resolve) => {
      worker.onmessage = ({ data }) => resolve(data);
      worker.onerror = () => resolve(null);
      worker.postMessage(parts);
    });
    if (!reply) return null;
    if ('error' in reply) throw new Error(reply.error);
    return reply.file;
  } finally {
    worker.terminate();
  }
}
