import type { Layer } from '#animation/document';
import type { LayerFill } from '#animation/timeline';

export function fillOf({ fill, fillGradient }: LayerFill): LayerFill {
  return fillGradient ? { fill, fillGradient } : { fill };
}

/** The layer with another fill; an old gradient doesn't outlive it. */
export function withFill(layer: Layer, fill: LayerFill): Layer {
  const { fillGradient: _, ...rest } = layer;
  return { ...rest, ...fillOf(fill) };
}
