import { writePicture } from '../../../pictures/worker/writePicture';
import { reasonOf } from '../../../reasonOf';
import type { ClipFrame } from '../../ClipFrame';
import { openWithDecoder } from '../openWithDecoder';
import { readFrames } from '../readFrames';
import type { VideoReply, VideoRequest } from './VideoMessages';

addEventListener('message', async ({ data }: MessageEvent<VideoRequest>) => postMessage(await answer(data)));

let frames: AsyncIterator<ClipFrame> | undefined;

async function answer(request: VideoRequest): Promise<VideoReply> {
  try {
    if (request !== 'next') {
      const video = await openWithDecoder(request.file);
      if (!video) return 'unknown';
      frames = readFrames(video, request.fps, writePicture);
    }
    const next = await frames?.next();
    return !next || next.done ? 'done' : next.value;
  } catch (failure) {
    return { error: reasonOf(failure) };
  }
}
