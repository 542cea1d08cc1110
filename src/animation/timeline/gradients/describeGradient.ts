import type { LayerGradient } from '#animation/document';
import { gradientMatrixOnLayer, type LayerSize, solidSize } from './gradientMatrixOnLayer';

/** A gradient in the terms in which people set it. */
interface GradientGeometry {
  /** Degrees, clockwise from the right. */
  angle: number;
  /** Percent of the layer's width from its left edge; so is `centerY` of its height from the top. */
  centerX: number;
  centerY: number;
  /** Percent of the layer's shorter side; 0 for linear gradients. */
  radius: number;
}

export function describeGradient(gradient: LayerGradient, layer: LayerSize): GradientGeometry {
  const matrix = gradientMatrixOnLayer(gradient, layer);
  const [width, height] = solidSize(layer);
  const [x1, y1, x2, y2] = gradient.coordinates;
  const isLinear = gradient.type === 'linear';
  const [dx, dy] = isLinear ? [x2 - x1, y2 - y1] : [1, 0];
  const center = isLinear ? mapPoint(matrix, (x1 + x2) / 2, (y1 + y2) / 2) : mapPoint(matrix, x1, y1);
  const [a, b, c, d] = matrix;
  return {
    angle: (Math.atan2(b * dx + d * dy, a * dx + c * dy) * 180) / Math.PI,
    centerX: (center[0] / width + 0.5) * 100,
    centerY: (center[1] / height + 0.5) * 100,
    radius: isLinear ? 0 : ((gradient.coordinates[2] * gradientScale(matrix)) / Math.min(width, height)) * 100,
  };
}

/** How much the matrix enlarges lengths, on average of all directions. */
export function gradientScale([a, b, c, d]: number[]): number {
  return Math.sqrt(Math.abs(a * d - b * c));
}

function mapPoint([a, b, c, d, e, f]: number[], x: number, y: number): [x: number, y: number] {
  return [a * x + c * y + e, b * x + d * y + f];
}
