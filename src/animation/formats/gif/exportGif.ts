/*
 * Draws the frames of a project one after another on a canvas outside the document and sends their
 * pixels to one worker, which builds the file. While the worker compresses one frame the next is
 * drawn, and no request goes out before the last one is answered. Progress runs to 0.95 with the
 * frames and to 1 with the finished file.
 */
import type { AnimationProject } from '#animation/document';
import { checkCanvasReading } from '#basics';
import { throwIfExportAborted } from '../exportCancelledError';
import type { ExportJob } from '../exports/ExportJob';
import { createFramePainter } from '../frames/createFramePainter';
import { maxExportBytes } from '../video/videoLimits';
import { findFittingSize } from './findFittingSize';
import { gifFrames } from './gifFrames';
import { requestGifWorker } from './worker/requestGifWorker';
import { startGifWorker } from './worker/startGifWorker';

/** Makes a GIF in a worker. While that compresses a frame, the page draws the next. */
export async function exportGif(
  project: AnimationProject,
  onProgress: ExportJob['onProgress'],
  signal: AbortSignal,
): Promise<Blob> {
  checkCanvasReading('element');
  const { width, height } = project;
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d', { alpha: false, willReadFrequently: true });
  if (!context) throw new Error('Кадр слишком сложный для этого устройства. Уменьшите размер проекта.');
  const worker = startGifWorker();
  try {
    const frames = gifFrames(project);
    const times = frames.map(({ time }) => time);
    const paint = createFramePainter(project, times);
    // Undefined when the GIF will probably fit; then progress comes without a warning.
    const size = await findFittingSize(project, frames, signal);
    const warning = size && { text: tooLarge, values: size };
    onProgress(0, warning);
    let compressed: Promise<void> = Promise.resolve();
    for (const [index, { delay }] of frames.entries()) {
      // Frame 5 is drawn while frame 4 is compressed. Both must be done before the pixels are
      // read: the canvas then holds the new picture, and the worker is free to take it.
      await Promise.all([paint(context, index), compressed]);
      throwIfExportAborted(signal);
      const pixels = context.getImageData(0, 0, width, height).data.buffer;
      const request = { type: 'frame', pixels, width, height, delay, maxBytes: maxExportBytes } as const;
      // The buffer moves to the worker instead of being copied; getImageData makes a new one for
      // each frame.
      compressed = requestGifWorker(worker, request, signal, [pixels]).then(() =>
        onProgress(((index + 1) / frames.length) * 0.95, warning),
      );
    }
    // The last frame has no next round that would wait for it.
    await compressed;
    const reply = await requestGifWorker(worker, { type: 'finish' }, signal);
    throwIfExportAborted(signal);
    if (!('buffer' in reply)) throw new Error('GIF-кодировщик не вернул файл.');
    onProgress(1);
    return new Blob([reply.buffer], { type: 'image/gif' });
  } finally {
    // This also runs after a failure or an abort, and then stops a compression that is still under
    // way.
    worker.terminate();
    canvas.width = canvas.height = 0;
  }
}

const tooLarge =
  'GIF, вероятно, превысит 64 МБ. Подойдёт {width} × {height}: введите это в свойствах композиции и отметьте «Уместить слои в новый размер». Или выберите MP4.';
