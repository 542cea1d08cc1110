import type { EmbeddedImage } from '#animation/document';
import { askWorker } from '#basics';
import type { PictureReply, PictureTask } from './PictureMessages';
import { writePicture } from './writePicture';

/** Has the picture written beside the page, where that doesn't wait for the next frame on the screen. The picture is used up. */
export async function askPictureWorker(task: PictureTask): Promise<EmbeddedImage | undefined> {
  started ??= startWorker();
  const worker = await started;
  try {
    if (!worker) return await writePicture(task);
    const reply = await answerOf(worker, task);
    if ('error' in reply) throw new Error(reply.error);
    return reply.image;
  } finally {
    task.picture.close();
  }
}

/** Serves all pictures, since a new one would take longer than most of them. */
let started: Promise<Worker | undefined> | undefined;

/** Gives nothing where no worker starts, as without a connection. Whoever asks after that has a new one started. */
async function startWorker(): Promise<Worker | undefined> {
  const worker = new Worker(new URL('./pictureWorker.ts', import.meta.url), { type: 'module' });
  try {
    await askWorker(worker, 'start');
    return worker;
  } catch {
    worker.terminate();
    started = undefined;
    return undefined;
  }
}

let lastId = 0;

async function answerOf(worker: Worker, task: PictureTask): Promise<PictureReply> {
  lastId += 1;
  const id = lastId;
  try {
    return await askWorker<PictureReply>(
      worker,
      { ...task, id },
      {
        transfer: [task.picture],
        isAnswer: (reply) => reply.id === id,
      },
    );
  } catch {
    // Whoever asks next has a new one started.
    worker.terminate();
    started = undefined;
    return { id, error: 'Не удалось подготовить изображение.' };
  }
}
