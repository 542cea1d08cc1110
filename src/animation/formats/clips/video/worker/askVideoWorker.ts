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
  const ended = new AbortController();
  const ask = (request: VideoRequest) =>
    new Promise<VideoReply>((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data);
      // A worker that doesn't start gives no reason. The browser's player may know the video all the same.
      worker.onerror = () => (request === 'next' ? reject(new Error(unreadableVideo)) : resolve('unknown'));
      signal.addEventListener('abort', () => reject(signal.reason), { signal: ended.signal });
      worker.postMessage(request);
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
    ended.abort();
    worker.terminate();
  }
}
