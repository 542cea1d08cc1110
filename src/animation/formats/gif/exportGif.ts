import { type AnimationProject, evaluateScene } from '#animation/document';
import { throwIfExportAborted } from '../exports/exportCancelledError';
import { maxExportBytes } from '../exports/exportLimits';
import { drawOpaqueFrame } from '../exports/renderFrameToCanvas';
import { withOpaqueBackground } from '../exports/withOpaqueBackground';
import { gifFrames } from './gifFrames';
import { requestGifWorker } from './requestGifWorker';
import { startGifWorker } from './startGifWorker';

/** Makes a GIF in a worker. While that compresses a frame, the page draws the next. */
export async function exportGif(
  project: AnimationProject,
  onProgress: (share: number) => void,
  signal: AbortSignal,
): Promise<Blob> {
  const { width, height } = project;
  const scene = evaluateScene(withOpaqueBackground(project));
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d', { alpha: false, willReadFrequently: true });
  if (!context) throw new Error('Кадр слишком сложный для этого устройства. Уменьшите размер проекта.');
  const worker = startGifWorker();
  try {
    const frames = gifFrames(project);
    let compressed: Promise<void> = Promise.resolve();
    for (const [index, { time, delay }] of frames.entries()) {
      await Promise.all([drawOpaqueFrame(context, scene, time), compressed]);
      throwIfExportAborted(signal);
      const pixels = context.getImageData(0, 0, width, height).data.buffer;
      const request = { type: 'frame', pixels, width, height, delay, maxBytes: maxExportBytes } as const;
      compressed = requestGifWorker(worker, request, signal, [pixels]).then(() =>
        onProgress(((index + 1) / frames.length) * 0.95),
      );
    }
    await compressed;
    const buffer = await requestGifWorker(worker, { type: 'finish' }, signal);
    throwIfExportAborted(signal);
    if (!buffer) throw new Error('GIF-кодировщик не вернул файл.');
    onProgress(1);
    return new Blob([buffer], { type: 'image/gif' });
  } finally {
    worker.terminate();
    canvas.width = canvas.height = 0;
  }
}
