/*
 * Measures the export of a short animation in three formats against drawing and encoding its
 * frames directly. The references draw one frame after another and hand each to an encoder: gifenc
 * for the GIF, the browser's VideoEncoder for the films, whose output is thrown away.
 */
import { applyPalette, GIFEncoder, quantize } from 'gifenc';
import { evaluateScene } from '#animation/document';
import { exportVideo, renderFrameToCanvas } from '#animation/formats';
import { starInTheEvening } from '#animation/formats/testing';
import type { Comparison } from './Comparison';

const project = starInTheEvening({ fps: 50 });
const { width, height, fps, duration } = project;
const scene = evaluateScene(project);
const frames = Array.from({ length: duration * fps }, (_, frame) => frame);

/** A film takes as much memory in its last minute as in its first. Whoever measures that does so without developer tools and Playwright: both keep what a page loads, such as the picture of every frame. */
export default [
  {
    what: 'GIF of 3 s, 512 × 512',
    run: () => exportAs('gif'),
    reference: { what: 'drawing the frames and encoding them with gifenc', run: encodeWithGifenc },
    goal: 1.3,
  },
  {
    what: 'MP4 of 3 s, 512 × 512',
    run: () => exportAs('mp4'),
    reference: { what: 'drawing the frames for the browser’s encoder alone', run: () => encode('avc1.640028') },
    goal: 1.2,
  },
  {
    what: 'WebM of 3 s, 512 × 512',
    run: () => exportAs('webm'),
    reference: { what: 'drawing the frames for the browser’s encoder alone', run: () => encode('vp09.00.10.08') },
    goal: 1.2,
  },
] satisfies Comparison[];

function exportAs(format: 'gif' | 'mp4' | 'webm'): Promise<Blob> {
  return exportVideo(project, format, () => {}, new AbortController().signal);
}

async function encodeWithGifenc(): Promise<void> {
  const encoder = GIFEncoder();
  for (const frame of frames) {
    const canvas = await renderFrameToCanvas(scene, frame / fps, true);
    const pixels = canvas.getContext('2d')?.getImageData(0, 0, width, height).data;
    if (!pixels) throw new Error('The browser gives no canvas.');
    // Each frame gets a palette of its own with at most 256 colours, as many as one byte can
    // index.
    const palette = quantize(pixels, 256);
    encoder.writeFrame(applyPalette(pixels, palette), width, height, { palette, delay: 1000 / fps });
  }
  encoder.finish();
}

async function encode(codec: string): Promise<void> {
  const encoder = new VideoEncoder({ output() {}, error: console.error });
  // This allows 0.16 bits for each pixel: 512 × 512 × 50 × 0.16 is about 2.1 million bits per
  // second.
  encoder.configure({ codec, width, height, framerate: fps, bitrate: width * height * fps * 0.16 });
  for (const frame of frames) {
    const canvas = await renderFrameToCanvas(scene, frame / fps, true);
    // Timestamps count microseconds: at 50 frames per second, frame 25 stands at 500,000.
    const picture = new VideoFrame(canvas, { timestamp: (frame / fps) * 1e6 });
    encoder.encode(picture);
    // The encoder keeps its own reference to the picture; without closing this one, its memory
    // would stay taken until garbage collection.
    picture.close();
    // Goes on when at most four frames are queued; otherwise drawing could run ahead of the
    // encoder and fill the memory.
    while (encoder.encodeQueueSize > 4)
      await new Promise((resolve) => encoder.addEventListener('dequeue', resolve, { once: true }));
  }
  // Closing alone would drop the frames still in the queue.
  await encoder.flush();
  encoder.close();
}
