/*
 * Places an image in a node's box by the paint's own transform, as tiles at a given scale, or
 * evenly scaled and centred.
 */
import { type Matrix, Matrix2D } from '#basics';
import { affineToMatrix, invertAffine, isIdentityAffine } from '../geometry/affineTransforms';
import type { Size } from '../geometry/Rect';
import type { Paint } from './Paint';

/** From the image's pixels to the node. */
export function imageFillMatrix(
  { imageScaleMode = 'FILL', imageTransform, scale = 1 }: Paint,
  { width, height }: Size,
  imageWidth: number,
  imageHeight: number,
): Matrix {
  const isPlaced = imageTransform && (imageScaleMode === 'STRETCH' || !isIdentityAffine(imageTransform));
  if (isPlaced && (imageScaleMode === 'STRETCH' || imageScaleMode === 'TILE')) {
    // Read from the right: pixels become a unit square, the inverse leads back to the node's unit
    // square, and that grows to its size.
    return Matrix2D.multiply(
      Matrix2D.scaled(width, height),
      affineToMatrix(invertAffine(imageTransform)),
      Matrix2D.scaled(1 / imageWidth, 1 / imageHeight),
    );
  }
  if (imageScaleMode === 'TILE') return Matrix2D.scaled(scale, scale);
  const choose = imageScaleMode === 'FIT' ? Math.min : Math.max;
  // For a 200×100 image in a 100×100 node, FIT gives 0.5 and top 25, FILL gives 1 and left −50.
  const factor = choose(width / imageWidth, height / imageHeight);
  const [left, top] = [(width - imageWidth * factor) / 2, (height - imageHeight * factor) / 2];
  return [factor, 0, left, 0, factor, top, 0, 0, 1];
}
