import { type AnimationProject, evaluateScene } from '#animation/document';
import { renderFrameToCanvas } from '../frames/renderFrameToCanvas';
import { withOpaqueBackground } from '../frames/withOpaqueBackground';
import { maxExportBytes } from '../video/videoLimits';
import { type FrameBytes, fittingSize } from './fittingSize';
import type { GifFrame } from './gifFrames';
import { requestGifWorker } from './worker/requestGifWorker';
import { startGifWorker } from './worker/startGifWorker';

/**
 * A smaller size of the project, if its GIF will probably be too large. A few frames from all over it tell that within a small part of the time that
 * the whole one takes: they are compressed smaller, each behind the one before it.
 */
export async function findFittingSize(
  project: AnimationProject,
  frames: readonly GifFrame[],
  signal: AbortSignal,
): Promise<ReturnType<typeof fittingSize>> {
  const { width, height } = project;
  // Hardly any picture takes more than a byte for each pixel.
  if (width * height * frames.length <= maxExportBytes) return undefined;
  const scene = evaluateScene(withOpaqueBackground(project));
  const [half, quarter] = [2, 4].map((part) => startSample(Math.ceil(width / part), Math.ceil(height / part), signal));
  const add = async ({ time, delay }: GifFrame): Promise<FrameBytes> => {
    const picture = await renderFrameToCanvas(scene, time, true);
    const bytes = await Promise.all([half, quarter].map((sample) => sample.add(picture, delay)));
    picture.width = picture.height = 0;
    return { half: bytes[0], quarter: bytes[1] };
  };
  try {
    const first = await add(frames[0]);
    const changes: FrameBytes[] = [];
    for (const place of samplePlaces(frames.length)) {
      await add(frames[place - 1]);
      changes.push(await add(frames[place]));
    }
    return fittingSize(project, frames.length, first, changes);
  } finally {
    half.end();
    quarter.end();
  }
}

/** A GIF that nobody gets. `add` answers how many bytes a frame has taken in it. */
function startSample(width: number, height: number, signal: AbortSignal) {
  const context = new OffscreenCanvas(width, height).getContext('2d', { alpha: false, willReadFrequently: true });
  const worker = startGifWorker();
  let size = 0;
  return {
    async add(picture: HTMLCanvasElement, delay: number): Promise<number> {
      if (!context) return 0;
      context.drawImage(picture, 0, 0, width, height);
      const pixels = context.getImageData(0, 0, width, height).data.buffer;
      const request = { type: 'frame', pixels, width, height, delay, maxBytes: Number.POSITIVE_INFINITY } as const;
      const reply = await requestGifWorker(worker, request, signal, [pixels]);
      const before = size;
      if ('size' in reply) size = reply.size;
      return size - before;
    },
    end: () => worker.terminate(),
  };
}

/** One frame in each part of the film, not at equal distances: what comes back at equal ones would count each time, or never. */
function samplePlaces(frameCount: number): number[] {
  const parts = Math.min(10, frameCount - 1);
  return Array.from({ length: parts }, (_, part) => {
    const within = (part * 0.618) % 1;
    return 1 + Math.floor(((part + within) / parts) * (frameCount - 1));
  });
}
