import type { CanvasKit, ImageInfo } from 'canvaskit-wasm';
import type { Size } from '#design/scene';

/** The pixels of a whole picture, their colours multiplied by their alpha. */
export interface PicturePixels extends Size {
  readonly pixels: Uint8Array;
}

export function pixelForm(drawing: CanvasKit, size: Size): ImageInfo {
  const { AlphaType, ColorSpace, ColorType } = drawing;
  return { ...size, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul, colorSpace: ColorSpace.SRGB };
}

/** The picture as a PNG; null where there is no room for it. */
export function packPixels(drawing: CanvasKit, { pixels, ...size }: PicturePixels): Uint8Array | null {
  const image = drawing.MakeImage(pixelForm(drawing, size), pixels, 4 * size.width);
  const png = image?.encodeToBytes(drawing.ImageFormat.PNG, 100) ?? null;
  image?.delete();
  return png;
}
