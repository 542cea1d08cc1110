import type { Canvas } from 'canvaskit-wasm';
import { createPauses } from '#basics';
import type { Size } from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { recordPicture } from '../core/recordPicture';
import { drawSmoothly } from './drawSmoothly';
import { packBeside } from './worker/packBeside';
import { packPixels, pixelForm } from './worker/packPixels';

export interface LargePicture {
  /** Pixels. */
  readonly size: Size;
  /** Glass blurs and mixes what lies around it, so a part of the picture needs all of it. */
  readonly isMixed: boolean;
  draw(canvas: Canvas): void;
}

/** The picture as a PNG, as it is now: drawn strip by strip, between which the page goes on, and packed beside it. */
export async function rasterizeInStrips(
  { drawing }: CanvasRenderer,
  { size: { width, height }, isMixed, draw }: LargePicture,
): Promise<Uint8Array | null> {
  const rows = isMixed ? height : Math.ceil(pixelsAtOnce / width);
  const pixels = new Uint8Array(4 * width * height);
  const pause = createPauses();
  // What depends on the scale is recorded as it will be drawn.
  const picture = recordPicture(drawing, (canvas) => {
    canvas.scale(2, 2);
    draw(canvas);
  });
  try {
    for (let top = 0; top < height; top += rows) {
      const [start, end] = [Math.max(0, top - seam), Math.min(height, top + rows + seam)];
      const strip = drawSmoothly(
        drawing,
        { width, height: end - start },
        (canvas) => {
          canvas.translate(0, -start);
          canvas.scale(0.5, 0.5);
          canvas.drawPicture(picture);
        },
        (surface) => {
          const form = pixelForm(drawing, { width, height: Math.min(rows, height - top) });
          return surface.getCanvas().readPixels(0, top - start, form);
        },
      );
      if (!strip) return null;
      pixels.set(strip as Uint8Array, 4 * width * top);
      await pause();
    }
  } finally {
    picture.delete();
  }
  // For a small one, starting a worker would take longer.
  const pack = width * height > pixelsAtOnce ? packBeside : packPixels;
  return pack(drawing, { pixels, width, height });
}

/** Fewer would hold the page up for less, and have more drawn twice. */
const pixelsAtOnce = 1_000_000;

/** So many rows around a strip are drawn with it and left out: outlines that cross its edge come out a little differently. */
const seam = 16;
