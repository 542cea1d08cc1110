import { reasonOf } from '../../reasonOf';
import type { PictureReply, PictureRequest } from './PictureMessages';
import { writePicture } from './writePicture';

addEventListener('message', async ({ data, ports }: MessageEvent<PictureRequest>) =>
  ports[0].postMessage(await answer(data)),
);

/** Tells that the worker has started. */
postMessage('ready');

async function answer(request: PictureRequest): Promise<PictureReply> {
  try {
    return { image: await writePicture(request) };
  } catch (failure) {
    return { error: reasonOf(failure) };
  } finally {
    request.picture.close();
  }
}
