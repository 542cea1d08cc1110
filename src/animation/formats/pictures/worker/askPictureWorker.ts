import type { EmbeddedImage } from '#animation/document';
import type { PictureReply, PictureRequest } from './PictureMessages';
import { writePicture } from './writePicture';

/** Has the picture written beside the page, where that doesn't wait for the next frame on the screen. The picture is used up. */
export async function askPictureWorker(request: PictureRequest): Promise<EmbeddedImage | undefined> {
  started ??= startWorker();
  const worker = await started;
  try {
    if (!worker) return await writePicture(request);
    const reply = await answerOf(worker, request);
    if ('error' in reply) throw new Error(reply.error);
    return reply.image;
  } finally {
    request.picture.close();
  }
}

/** Serves all pictures, since a new one would take longer than most of them. */
let started: Promise<Worker | undefined> | undefined;

/** Gives nothing where no worker starts, as without a connection. Whoever asks after that, or after the worker broke, has a new one started. */
function startWorker(): Promise<Worker | undefined> {
  return new Promise((resolve) => {
    const worker = new Worker(new URL('./pictureWorker.ts', import.meta.url), { type: 'module' });
    worker.onmessage = () => resolve(worker);
    worker.onerror = () => {
      started = undefined;
      resolve(undefined);
    };
  });
}

async function answerOf(worker: Worker, request: PictureRequest): Promise<PictureReply> {
  const { port1, port2 } = new MessageChannel();
  const answered = new AbortController();
  try {
    return await new Promise<PictureReply>((resolve) => {
      port1.onmessage = ({ data }) => resolve(data);
      const fail = () => resolve({ error: 'Не удалось подготовить изображение.' });
      worker.addEventListener('error', fail, { signal: answered.signal });
      worker.postMessage(request, [port2, request.picture]);
    });
  } finally {
    answered.abort();
    port1.close();
  }
}
