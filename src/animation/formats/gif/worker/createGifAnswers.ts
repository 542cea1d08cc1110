/*
 * Turns requests into replies around one encoder, whose frames pile up from call to call until the
 * file is finished. So each GIF needs its own set of answers.
 */
import { reasonOf } from '../../reasonOf';
import { createGifEncoder } from '../encoder/createGifEncoder';
import type { GifWorkerReply, GifWorkerRequest } from './GifMessages';

/** Answers the requests for one GIF. */
export function createGifAnswers(): (request: GifWorkerRequest) => GifWorkerReply {
  const encoder = createGifEncoder();

  function answer(request: GifWorkerRequest): GifWorkerReply {
    if (request.type === 'ping') return { ready: true };
    if (request.type !== 'frame') return { buffer: encoder.finish().buffer };
    const { pixels, width, height, delay, maxBytes } = request;
    encoder.addFrame(new Uint32Array(pixels), width, height, delay);
    // Checked only after adding, as the compressed size isn't known before.
    if (encoder.size > maxBytes) throw new Error('GIF превышает 64 МБ. Уменьшите размер или длительность проекта.');
    return { size: encoder.size };
  }

  return (request) => {
    // A failure becomes a reply, so whoever waits for one gets the reason.
    try {
      return answer(request);
    } catch (failure) {
      return { error: reasonOf(failure) };
    }
  };
}
