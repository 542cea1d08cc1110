import type { AnimationProject } from '#animation/document';
import { unlessCancelled } from '../../exportCancelledError';
import type { StickerOptions } from '../exportTgs';
import { answerStickerRequest } from './answerStickerRequest';
import type { StickerReply, StickerRequest, StickerResults } from './StickerMessages';

/** Has `estimateStickerSize` or `exportTgs` work beside the page, which stays fluid meanwhile. `signal` ends the work. */
export async function askStickerWorker<Task extends keyof StickerResults>(
  task: Task,
  project: AnimationProject,
  options: StickerOptions,
  signal: AbortSignal,
): Promise<StickerResults[Task]> {
  const worker = new Worker(new URL('./stickerWorker.ts', import.meta.url), { type: 'module' });
  const request: StickerRequest = { task, project, options };
  const answered = new Promise<StickerReply>((resolve) => {
    worker.onmessage = ({ data }) => resolve(data);
    // A worker that doesn't start gives no reason. The page can do its work, if less fluidly.
    worker.onerror = () => resolve(answerStickerRequest(request));
  });
  try {
    worker.postMessage(request);
    const reply = await unlessCancelled(signal, answered);
    if ('error' in reply) throw new Error(reply.error);
    // The worker answers each task with its own kind of result.
    return reply.result as StickerResults[Task];
  } finally {
    worker.terminate();
  }
}
