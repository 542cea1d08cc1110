import type { CanvasKit, Image, Shader } from 'canvaskit-wasm';
import { type Matrix, Matrix2D } from '#basics';
import { findPictureSize } from '#design/formats';
import { type DesignNode, imageFillMatrix, type Paint } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { premultiplied } from './premultiplied';

/** null for an image that is missing or that nothing can decode. The caller frees it. */
export function makeImageShader(context: DrawContext, paint: Paint, node: DesignNode): Shader | null {
  const { renderer } = context;
  const image = paint.imageHash && imageOf(context, paint.imageHash);
  if (!image) return null;
  const { TileMode, FilterMode, MipmapMode } = renderer.drawing;
  const toNode = imageFillMatrix(paint, node, image.width(), image.height());
  const matrix = [...toNode];
  if (paint.imageScaleMode === 'TILE') {
    return image.makeShaderCubic(TileMode.Repeat, TileMode.Repeat, 1 / 3, 1 / 3, matrix);
  }
  // One that reaches to the node's edge must not fade there, or what lies below would show as a seam.
  const [across, down] = endsInside(toNode, node, image).map((isInside) =>
    isInside ? TileMode.Decal : TileMode.Clamp,
  );
  return image.makeShaderOptions(across, down, FilterMode.Linear, MipmapMode.Linear, matrix);
}

/** Whether the node shows more than the image has, along the image's width and along its height. */
function endsInside(toNode: Matrix, { width, height }: DesignNode, image: Image): boolean[] {
  const toImage = Matrix2D.invert(toNode);
  const corners = toImage ? Matrix2D.mapPoints(toImage, [0, 0, width, 0, 0, height, width, height]) : [];
  return [image.width(), image.height()].map((length, axis) =>
    corners.some((at, k) => k % 2 === axis && (at < -0.5 || at > length + 0.5)),
  );
}

/** The library decodes it when it is first seen, and forgets the pixels of those that were long out of view. */
function imageOf({ renderer, graph, options }: DrawContext, hash: string): Image | null | undefined {
  const { drawing, imageCache, liveImages } = renderer;
  const live = options.playing && liveImages.get(hash);
  if (live) return live;
  const bytes = graph.images.get(hash);
  return bytes && imageCache.get(hash, bytes, () => premultiplied(drawing, decoded(drawing, bytes)));
}

/** Formats whose size nobody has checked may hold more pixels than any memory. */
function decoded(drawing: CanvasKit, bytes: Uint8Array): Image | null {
  return findPictureSize(bytes) ? drawing.MakeImageFromEncoded(bytes) : null;
}
