import type { AnimationProject } from '#animation/document';
import { askWorker, WorkerFailure } from '#basics';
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
  const request: StickerRequest = { task, project, options };
  const answered = askWorker<StickerReply>(worker, request).catch(async (failure): Promise<StickerReply> => {
    if (!(failure instanceof WorkerFailure)) throw failure;
    // A worker that doesn't start gives no reason. The page can do its work, if less fluidly.
    if (failure.fault === 'broken') return (await import('./answerStickerRequest')).answerStickerRequest(request);
    return { error: 'Project is too complex for safe TGS validation (200 layers / 20,000 points maximum).' };
  });
  try {
    const reply = await unlessCancelled(signal, answered);
    if ('error' in reply) throw new Error(reply.error);
    // The worker answers each task with its own kind of result.
    return reply.result as StickerResults[Task];
  } finally {
    worker.terminate();
  }
}
