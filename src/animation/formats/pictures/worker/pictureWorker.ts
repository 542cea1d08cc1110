/*
 * Gives each message from the page one reply: 'ready' for the start, otherwise the written picture
 * or an error under the task's id.
 */
import { reasonOf } from '../../reasonOf';
import type { PictureReply, PictureRequest } from './PictureMessages';
import { writePicture } from './writePicture';

addEventListener('message', async ({ data }: MessageEvent<PictureRequest>) => postMessage(await answer(data)));

async function answer(request: PictureRequest): Promise<PictureReply | 'ready'> {
  if (request === 'start') return 'ready';
  const { id } = request;
  try {
    return { id, image: await writePicture(request) };
  } catch (failure) {
    return { id, error: reasonOf(failure) };
  } finally {
    // Frees the bitmap whether the writing succeeded or failed.
    request.picture.close();
  }
}
