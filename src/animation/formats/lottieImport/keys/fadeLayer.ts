import type { Layer } from '#animation/document';
import { type AnimatedValue, combineAnimatedValues } from './AnimatedValue';
import { withValues } from './withValues';

/** The layer with its opacity multiplied by another one, both in percent. */
export function fadeLayer(layer: Layer, opacity: AnimatedValue): Layer {
  const own = { value: layer.opacity, keys: layer.tracks.opacity ?? [] };
  return withValues(layer, ['opacity'], [combineAnimatedValues(own, opacity, (a, b) => (a * b) / 100, false)]);
}
