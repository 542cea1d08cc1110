import type { Layer } from '../project/AnimationProject';

export type LayerPaint = Partial<Pick<Layer, 'fill' | 'fillGradient' | 'stroke' | 'strokeGradient'>>;

/** The layer in other colours. A new colour takes away the gradient that hid the old one, unless it brings a gradient of its own. */
export function withPaint(layer: Layer, paint: LayerPaint): Layer {
  const { fillGradient, strokeGradient, ...plain } = layer;
  return {
    ...plain,
    ...(fillGradient && paint.fill === undefined && { fillGradient }),
    ...(strokeGradient && paint.stroke === undefined && { strokeGradient }),
    ...paint,
  };
}
