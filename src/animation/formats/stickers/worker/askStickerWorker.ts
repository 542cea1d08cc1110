import type { AnimationProject } from '#animation/document';
import { unlessCancelled } from '../../exportCancelledError';
import type { StickerOptions } from '../exportTgs';
import type { StickerReply, StickerRequest, StickerResults } from './StickerMessages';

/** Has `estimateStickerSize` or `exportTgs` work beside the page, which stays fluid meanwhile. `signal` ends the work. */
export async function askStickerWorker<Task extends keyof StickerResults>(
  task: Task,
  project: AnimationProject,
  options: StickerOptions,
  signal: AbortSignal,
): Promise<StickerResults[Task]> {
  const worker = new Worker(new URL('./stickerWorker.ts', import.meta.url), { type: 'module' });
  const answered = new Promise<StickerReply>((resolve, reject) => {
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = (event) => reject(new Error(event.message));
  });
  try {
    worker.postMessage({ task, project, options } satisfies StickerRequest);
    const reply = await unlessCancelled(signal, answered);
    if ('error' in reply) throw new Error(reply.error);
    // The worker answers each task with its own kind of result.
    return reply.result as StickerResults[Task];
  } finally {
    worker.terminate();
  }
}
