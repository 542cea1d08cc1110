/*
 * Runs in the worker: each message gets one reply, errors included.
 */
import { answerStickerRequest } from './answerStickerRequest';
import type { StickerRequest } from './StickerMessages';

addEventListener('message', ({ data }: MessageEvent<StickerRequest>) => postMessage(answerStickerRequest(data)));
