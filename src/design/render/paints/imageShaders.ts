import type { CanvasKit, Image, Shader } from 'canvaskit-wasm';
import { type DesignNode, imageFillMatrix, type Paint } from '#design/scene';
import { releasing } from '#platform/drawing';
import type { DrawContext } from '../core/DrawContext';

/** null for an image that is missing or that nothing can decode. The caller frees it. */
export function makeImageShader(context: DrawContext, paint: Paint, node: DesignNode): Shader | null {
  const { renderer } = context;
  const image = paint.imageHash && imageOf(context, paint.imageHash);
  if (!image) return null;
  const { TileMode, FilterMode, MipmapMode } = renderer.drawing;
  const matrix = [...imageFillMatrix(paint, node, image.width(), image.height())];
  const { imageScaleMode } = paint;
  if (imageScaleMode === 'TILE') return image.makeShaderCubic(TileMode.Repeat, TileMode.Repeat, 1 / 3, 1 / 3, matrix);
  // A cropped image may end inside the node, one that is shown whole often does.
  const edge = imageScaleMode === 'FIT' || imageScaleMode === 'STRETCH' ? TileMode.Decal : TileMode.Clamp;
  return image.makeShaderOptions(edge, edge, FilterMode.Linear, MipmapMode.Linear, matrix);
}

/** The library decodes it when it is first seen, and forgets the pixels of those that were long out of view. */
function imageOf({ renderer, graph, options }: DrawContext, hash: string): Image | null | undefined {
  const { drawing, imageCache, liveImages } = renderer;
  const live = options.playing && liveImages.get(hash);
  if (live) return live;
  const bytes = graph.images.get(hash);
  return bytes && imageCache.get(hash, bytes, () => decodeImage(drawing, bytes));
}

/**
 * Where pixels of an image are mixed, colours must already be multiplied by their alpha: the black of what can't be seen would show as a dark
 * seam around everything else.
 */
function decodeImage(drawing: CanvasKit, bytes: Uint8Array): Image | null {
  const image = drawing.MakeImageFromEncoded(bytes);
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
