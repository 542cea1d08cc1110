import type { LayerGradient } from '#animation/document';
import { type Affine, joinAffines, translation } from '#basics';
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
  const [width, height] = solidSize(layer);
  const [dx, dy, , , x, y] = placeOnLayer(gradient, layer);
  const scale = gradientScale(gradientMatrixOnLayer(gradient, layer));
  return {
    angle: (Math.atan2(dy, dx) * 180) / Math.PI,
    centerX: (x / width + 0.5) * 100,
    centerY: (y / height + 0.5) * 100,
    radius: gradient.type === 'linear' ? 0 : ((gradient.coordinates[2] * scale) / Math.min(width, height)) * 100,
  };
}

/**
 * Leads to the gradient on the layer: (0, 0) is its centre, (1, 0) lies as far from there as its colours run, and (0, 1) beside it.
 * A stretched layer slants the bands of a linear gradient. Its way is measured at a right angle to them, so that no colour moves.
 */
export function placeOnLayer(gradient: LayerGradient, layer: LayerSize): Affine {
  const place = joinAffines(gradientMatrixOnLayer(gradient, layer), ownPlace(gradient));
  if (gradient.type === 'radial') return place;
  const [dx, dy, bandX, bandY, x, y] = place;
  const slant = (dx * bandX + dy * bandY) / (bandX ** 2 + bandY ** 2) || 0;
  return [dx - slant * bandX, dy - slant * bandY, bandX, bandY, x, y];
}

/** The same in the gradient's own coordinates. */
export function ownPlace({ type, coordinates: [x1, y1, x2, y2] }: LayerGradient): Affine {
  if (type === 'radial') return translation(x1, y1);
  const [dx, dy] = [x2 - x1, y2 - y1];
  return [dx, dy, -dy, dx, (x1 + x2) / 2, (y1 + y2) / 2];
}

/** How much the matrix enlarges lengths, on average of all directions. */
export function gradientScale([a, b, c, d]: number[]): number {
  return Math.sqrt(Math.abs(a * d - b * c));
}
