import type { Image, Shader } from 'canvaskit-wasm';
import { type DesignNode, invertAffine, isIdentityAffine, type Matrix, Matrix2D, type Paint } from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import type { DrawContext } from '../core/DrawContext';
import { fromAffine } from './gradientShaders';

/** null for an image that is missing or that nothing can decode. The caller frees it. */
export function makeImageShader({ renderer, graph }: DrawContext, paint: Paint, node: DesignNode): Shader | null {
  const bytes = paint.imageHash && graph.images.get(paint.imageHash);
  const image = bytes && decodedImage(renderer, paint.imageHash ?? '', bytes);
  if (!image) return null;
  const { TileMode, FilterMode, MipmapMode } = renderer.drawing;
  const matrix = [...imageFillMatrix(paint, node, image.width(), image.height())];
  const { imageScaleMode } = paint;
  if (imageScaleMode === 'TILE') return image.makeShaderCubic(TileMode.Repeat, TileMode.Repeat, 1 / 3, 1 / 3, matrix);
  // A cropped image may end inside the node, one that is shown whole often does.
  const edge = imageScaleMode === 'FIT' || imageScaleMode === 'STRETCH' ? TileMode.Decal : TileMode.Clamp;
  return image.makeShaderOptions(edge, edge, FilterMode.Linear, MipmapMode.Linear, matrix);
}

/** With smaller copies of itself, for a smooth look when it is drawn small. */
function decodedImage({ drawing, imageCache }: CanvasRenderer, hash: string, bytes: Uint8Array): Image | null {
  return imageCache.get(hash, bytes, () => {
    const image = drawing.MakeImageFromEncoded(bytes);
    const copy = image?.makeCopyWithDefaultMipmaps() ?? null;
    image?.delete();
    return copy;
  });
}

/** From the image's pixels to the node. */
export function imageFillMatrix(
  { imageScaleMode = 'FILL', imageTransform, scale = 1 }: Paint,
  { width, height }: DesignNode,
  imageWidth: number,
  imageHeight: number,
): Matrix {
  const isPlaced = imageTransform && (imageScaleMode === 'STRETCH' || !isIdentityAffine(imageTransform));
  if (isPlaced && (imageScaleMode === 'STRETCH' || imageScaleMode === 'TILE')) {
    return Matrix2D.multiply(
      Matrix2D.scaled(width, height),
      fromAffine(invertAffine(imageTransform)),
      Matrix2D.scaled(1 / imageWidth, 1 / imageHeight),
    );
  }
  if (imageScaleMode === 'TILE') return Matrix2D.scaled(scale, scale);
  const choose = imageScaleMode === 'FIT' ? Math.min : Math.max;
  const factor = choose(width / imageWidth, height / imageHeight);
  const [left, top] = [(width - imageWidth * factor) / 2, (height - imageHeight * factor) / 2];
  return [factor, 0, left, 0, factor, top, 0, 0, 1];
}
