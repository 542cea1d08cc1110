import type { Layer, LayerGradient } from '#animation/document';
import { createDefaultGradient, type FilledLayer } from './createDefaultGradient';
import { describeGradient } from './describeGradient';
import { setGradientAngle, setGradientCenter } from './setGradientGeometry';

/** The layer's gradient as one of this type, with the same colours, centre and direction; a new one when it has none. */
export function convertGradientType(
  layer: FilledLayer & Pick<Layer, 'fillGradient'>,
  type: LayerGradient['type'],
): LayerGradient {
  const old = layer.fillGradient;
  const created = createDefaultGradient(layer, type);
  if (!old) return created;
  if (old.type === type) return old;
  const { centerX, centerY, angle } = describeGradient(old, layer);
  const colored = { ...created, stops: old.stops, spread: old.spread };
  return setGradientAngle(setGradientCenter(colored, layer, centerX, centerY), layer, angle);
}
