import type { Layer, LayerGradient } from '#animation/document';

/** The layer with its gradients changed, where it has any. */
export function mapGradients(layer: Layer, change: (gradient: LayerGradient) => LayerGradient): Layer {
  const { fillGradient, strokeGradient } = layer;
  return {
    ...layer,
    ...(fillGradient && { fillGradient: change(fillGradient) }),
    ...(strokeGradient && { strokeGradient: change(strokeGradient) }),
  };
}
