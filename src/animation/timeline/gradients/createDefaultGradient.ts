import type { Layer, LayerGradient } from '#animation/document';
import { clamp } from '#basics';
import { normalizeHexColor } from '#platform';
import { colorAlpha } from './colorAlpha';
import { solidSize } from './gradientMatrixOnLayer';

/** What the gradients' operations read of a layer. */
export type FilledLayer = Pick<Layer, 'width' | 'height' | 'fill'>;

/** A layer's first gradient, from its colour to white. A fill that can't be seen becomes one that can. */
export function createDefaultGradient(layer: FilledLayer, type: LayerGradient['type']): LayerGradient {
  const [width, height] = solidSize(layer).map((side) => clamp(side, 0.001, 32_768));
  const opacity = colorAlpha(layer.fill) || 1;
  return {
    type,
    coordinates: type === 'linear' ? [0, 0.5, 1, 0.5] : [0.5, 0.5, 0.5, 0.5, 0.5, 0],
    // The unit square covers the layer's box.
    matrix: [width, 0, 0, height, -width / 2, -height / 2],
    width,
    height,
    spread: 'pad',
    stops: [
      { offset: 0, color: normalizeHexColor(layer.fill), opacity },
      { offset: 1, color: '#ffffff', opacity },
    ],
  };
}
