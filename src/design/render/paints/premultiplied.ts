import type { CanvasKit, Image } from 'canvaskit-wasm';
import { releasing } from '#platform/drawing';

/**
 * The image, to be drawn in another size or place than pixel on pixel. Where pixels are mixed, colours must already be multiplied by their
 * alpha: the black of what can't be seen would show as a dark seam around everything else. The given image is released when another takes its place.
 */
export function premultiplied(drawing: CanvasKit, image: Image | null): Image | null {
  const info = image?.getImageInfo();
  if (!image || info?.alphaType !== drawing.AlphaType.Unpremul) return image;
  return releasing((own) => {
    own(image);
    const { width, height } = info;
    const { AlphaType, ColorType } = drawing;
    const colorSpace = own(image.getColorSpace());
    const look = { width, height, alphaType: AlphaType.Premul, colorType: ColorType.RGBA_8888, colorSpace };
    const pixels = image.readPixels(0, 0, look);
    return pixels && drawing.MakeImage(look, pixels as Uint8Array, 4 * width);
  });
}
