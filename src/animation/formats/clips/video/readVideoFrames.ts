import { askPictureWorker } from '../../pictures/worker/askPictureWorker';
import type { ClipFrame } from '../ClipFrame';
import { openWithPlayer } from './openWithPlayer';
import { readFrames } from './readFrames';
import { askVideoWorker } from './worker/askVideoWorker';

/** The frames of a video, read beside the page where the device's decoder knows the file, and otherwise with the browser's player. */
export async function* readVideoFrames(file: File, fps: number, signal: AbortSignal): AsyncGenerator<ClipFrame, void> {
  if (file.size > mostBytes) throw new Error('Выберите видео до 100 МБ.');
  const isRead = globalThis.VideoDecoder && (yield* askVideoWorker(file, fps, signal));
  if (!isRead) yield* readFrames(await openWithPlayer(file, signal), fps, askPictureWorker);
}

const mostBytes = 100 * 1024 * 1024;
