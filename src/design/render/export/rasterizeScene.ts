import type { Canvas, Image } from 'canvaskit-wasm';
import { releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { drawSmoothly } from './drawSmoothly';

export type RasterFormat = 'PNG' | 'JPG' | 'WEBP';

export interface RasterSettings {
  /** Pixels. */
  readonly width: number;
  readonly height: number;
  readonly format: RasterFormat;
  /** 0 to 100; all for PNG and 90 for the others when absent. */
  readonly quality?: number;
  /** Cuts off what is transparent on every side. */
  readonly trimTransparent?: boolean;
}

/** A picture as a file; null where the drawing library gives none. */
export function rasterizeScene(
  { drawing }: CanvasRenderer,
  { width, height, format, quality = format === 'PNG' ? 100 : 90, trimTransparent = false }: RasterSettings,
  draw: (canvas: Canvas) => void,
): Uint8Array | null {
  return drawSmoothly(drawing, { width, height }, draw, (surface) =>
    releasing((own) => {
      const whole = own(surface.makeImageSnapshot());
      const part = trimTransparent ? opaquePixelBounds(drawing, whole) : null;
      const image = part ? own(surface.makeImageSnapshot(part)) : whole;
      const { ImageFormat } = drawing;
      const formats = { PNG: ImageFormat.PNG, JPG: ImageFormat.JPEG, WEBP: ImageFormat.WEBP };
      return image.encodeToBytes(formats[format], quality);
    }),
  );
}

/** Left, top, right and bottom of what isn't transparent; null when it reaches to within a pixel of every side, or when nothing shows. */
function opaquePixelBounds(
  { AlphaType, ColorSpace, ColorType }: CanvasRenderer['drawing'],
  image: Image,
): number[] | null {
  const [width, height] = [image.width(), image.height()];
  const pixels = image.readPixels(0, 0, {
    width,
    height,
    colorType: ColorType.RGBA_8888,
    alphaType: AlphaType.Unpremul,
    colorSpace: ColorSpace.SRGB,
  });
  if (!pixels) return null;
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if (!pixels[(y * width + x) * 4 + 3]) continue;
      left = Math.min(left, x);
      top = Math.min(top, y);
      right = Math.max(right, x + 1);
      bottom = Math.max(bottom, y + 1);
    }
  }
  const margin = Math.max(left, top, width - right, height - bottom);
  return right && margin >= 2 ? [left, top, right, bottom] : null;
}
