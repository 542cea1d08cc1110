/*
 * Runs in the worker: one encoder for its whole life, and the finished file moves out without
 * being copied.
 */
import { createGifAnswers } from './createGifAnswers';
import type { GifWorkerRequest } from './GifMessages';

const answer = createGifAnswers();

function handleGifWorkerMessage({ data }: MessageEvent<GifWorkerRequest>): void {
  const reply = answer(data);
  postMessage(reply, { transfer: 'buffer' in reply ? [reply.buffer] : [] });
}

addEventListener('message', handleGifWorkerMessage);
