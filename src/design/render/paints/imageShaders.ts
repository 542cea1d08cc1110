import type { CanvasKit, Image, Shader } from 'canvaskit-wasm';
import { type Matrix, Matrix2D } from '#basics';
import { findPictureSize } from '#design/formats';
import { type DesignNode, imageFillMatrix, type Paint, type Size } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { fitOnCard } from './fitOnCard';
import type { ShownImage } from './ImagePreviews';
import { premultiplied } from './premultiplied';

/** null for an image that is missing or that nothing can decode. The caller frees it. */
export function makeImageShader(context: DrawContext, paint: Paint, node: DesignNode): Shader | null {
  const { renderer } = context;
  const shown = paint.imageHash ? imageOf(context, paint, node, paint.imageHash) : null;
  if (!shown) return null;
  const { TileMode, FilterMode, MipmapMode } = renderer.drawing;
  const { image, width, height } = shown;
  const toNode = imageFillMatrix(paint, node, width, height);
  // A smaller copy takes the place of the whole image.
  const matrix = [...Matrix2D.multiply(toNode, Matrix2D.scaled(width / image.width(), height / image.height()))];
  if (paint.imageScaleMode === 'TILE') {
    return image.makeShaderCubic(TileMode.Repeat, TileMode.Repeat, 1 / 3, 1 / 3, matrix);
  }
  // One that reaches to the node's edge must not fade there, or what lies below would show as a seam.
  const [across, down] = endsInside(toNode, node, shown).map((isInside) =>
    isInside ? TileMode.Decal : TileMode.Clamp,
  );
  return image.makeShaderOptions(across, down, FilterMode.Linear, MipmapMode.Linear, matrix);
}

/** Whether nothing can be seen through the image, nor beside it. One that is missing leaves no gap either. */
export function imageCovers(context: DrawContext, paint: Paint, node: DesignNode): boolean {
  const shown = paint.imageHash ? imageOf(context, paint, node, paint.imageHash) : null;
  if (!shown) return true;
  if (shown.image.getImageInfo().alphaType !== context.renderer.drawing.AlphaType.Opaque) return false;
  const isTiled = paint.imageScaleMode === 'TILE';
  return isTiled || !endsInside(imageFillMatrix(paint, node, shown.width, shown.height), node, shown).includes(true);
}

/** Whether the node shows more than the image has, along the image's width and along its height. */
function endsInside(toNode: Matrix, { width, height }: DesignNode, image: Size): boolean[] {
  const toImage = Matrix2D.invert(toNode);
  const corners = toImage ? Matrix2D.mapPoints(toImage, [0, 0, width, 0, 0, height, width, height]) : [];
  return [image.width, image.height].map((length, axis) =>
    corners.some((at, k) => k % 2 === axis && (at < -0.5 || at > length + 0.5)),
  );
}

/** The library decodes it when it is first seen, and forgets the pixels of those that were long out of view. */
function imageOf(
  { renderer, graph, options }: DrawContext,
  paint: Paint,
  node: DesignNode,
  hash: string,
): ShownImage | null {
  const { drawing, imageCache, imagePreviews, liveImages } = renderer;
  const live = options.playing && liveImages.get(hash);
  if (live) return { image: live, width: live.width(), height: live.height() };
  const bytes = graph.images.get(hash);
  if (!bytes) return null;
  if (options.usesImagePreviews) {
    const preview = imagePreviews.find(node.id, hash, bytes, lengthOnCanvas(paint, node, bytes));
    if (preview !== 'original') return preview;
  }
  return imageCache.get(hash, bytes, () => {
    const image = premultiplied(drawing, decoded(drawing, bytes));
    return image && fitOnCard(drawing, image, renderer.longestImage);
  });
}

/** How long the longer side of the whole image is there, although the node may show only a part of it. */
function lengthOnCanvas(paint: Paint, node: DesignNode, bytes: Uint8Array): number {
  const { width, height } = findPictureSize(bytes) ?? node;
  const [a, b, , c, d] = imageFillMatrix(paint, node, width, height);
  return Math.max(width * Math.hypot(a, c), height * Math.hypot(b, d));
}

/** Formats whose size nobody has checked may hold more pixels than any memory. */
function decoded(drawing: CanvasKit, bytes: Uint8Array): Image | null {
  return findPictureSize(bytes) ? drawing.MakeImageFromEncoded(bytes) : null;
}
