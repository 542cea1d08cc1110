import { askWorker, WorkerFailure } from '#basics';
import type { ClipFrame } from '../../ClipFrame';
import { unreadableVideo } from '../OpenVideo';
import type { VideoReply, VideoRequest } from './VideoMessages';

/** Gives the video's frames one by one, and ends with whether the device's decoder knows the file. */
export async function* askVideoWorker(
  file: File,
  fps: number,
  signal: AbortSignal,
): AsyncGenerator<ClipFrame, boolean> {
  signal.throwIfAborted();
  const worker = new Worker(new URL('./videoWorker.ts', import.meta.url), { type: 'module' });
  const ask = (request: VideoRequest) =>
    askWorker<VideoReply>(worker, request, { signal }).catch((failure): VideoReply => {
      if (!(failure instanceof WorkerFailure)) throw failure;
      // A worker that doesn't start gives no reason. The browser's player may know the video all the same.
      return request === 'next' ? { error: unreadableVideo } : 'unknown';
    });
  try {
    let reply = await ask({ file, fps });
    while (typeof reply !== 'string') {
      if ('error' in reply) throw new Error(reply.error);
      yield reply;
      reply = await ask('next');
    }
    return reply === 'done';
  } finally {
    worker.terminate();
  }
}
