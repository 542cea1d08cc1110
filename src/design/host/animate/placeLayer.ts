import type { Layer } from '#animation/document';
import { type Matrix, Matrix2D } from '#basics';
import { roundTo } from '#design/scene';

/** The layer as the matrix moves, turns and mirrors what it lies in. */
export function placeLayer(layer: Layer, matrix: Matrix): Layer {
  const [a, b, , c, d] = matrix;
  const { x, y } = Matrix2D.mapPoint(matrix, layer);
  const isMirrored = a * d - b * c < 0;
  const turn = (Math.atan2(isMirrored ? -c : c, isMirrored ? -a : a) * 180) / Math.PI;
  return {
    ...layer,
    x: roundTo(x, 3),
    y: roundTo(y, 3),
    rotation: roundTo(isMirrored ? turn - layer.rotation : layer.rotation + turn, 3),
    scaleX: isMirrored ? -layer.scaleX : layer.scaleX,
  };
}
