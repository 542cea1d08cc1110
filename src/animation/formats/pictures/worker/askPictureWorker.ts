import type { EmbeddedImage } from '#animation/document';
import type { PictureReply, PictureRequest } from './PictureMessages';

/** Has the picture written beside the page, where that doesn't wait for the next frame on the screen. The picture moves to the worker. */
export async function askPictureWorker(request: PictureRequest): Promise<EmbeddedImage | undefined> {
  worker ??= new Worker(new URL('./pictureWorker.ts', import.meta.url), { type: 'module' });
  const { port1, port2 } = new MessageChannel();
  const answered = new AbortController();
  try {
    const reply = await new Promise<PictureReply>((resolve, reject) => {
      port1.onmessage = ({ data }) => resolve(data);
      worker?.addEventListener('error', () => reject(new Error('Не удалось подготовить изображение.')), {
        signal: answered.signal,
      });
      worker?.postMessage(request, [port2, request.picture]);
    });
    if ('error' in reply) throw new Error(reply.error);
    return reply.image;
  } finally {
    answered.abort();
    port1.close();
  }
}

/** Serves all pictures, since a new one would take longer than most of them. */
let worker: Worker | undefined;
