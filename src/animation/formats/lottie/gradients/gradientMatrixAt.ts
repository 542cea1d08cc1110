import { type Layer, type LayerGradient, propertyValueAt } from '#animation/document';
import type { Affine } from '#basics';

/** What leads from the gradient's own coordinates to the layer's at `time`, while the layer's box may grow. */
export function gradientMatrixAt(layer: Layer, gradient: LayerGradient, time: number): Affine {
  const [a, b, c, d, e, f] = gradient.matrix;
  const [x, y] = (['width', 'height'] as const).map((side) =>
    hasOwnSize(gradient, side) ? propertyValueAt(layer, side, time) / gradient[side] : 1,
  );
  return [a * x, b * y, c * x, d * y, e * x, f * y];
}

/** Whether the gradient was made for a box, with which it grows. */
export function hasOwnSize(gradient: LayerGradient, side: 'width' | 'height'): boolean {
  return gradient[side] > 1e-8;
}
