import { animatableProperties, type Layer, setPropertyValue } from '#animation/document';
import { keyNear, type PropertyValues } from '#animation/timeline';
import type { AnimationEditorState } from '../AnimationEditorState';

/**
 * The layer with these values at a frame, each within what a project can hold. Properties that have keys get one there, and with
 * `autoKey` all do; others change as a whole. A stroke that gets a width gets a colour, too, if it has none and more than a `soleProperty` may change.
 * A locked layer stays as it is.
 */
export function withValuesAt(
  layer: Layer,
  values: PropertyValues,
  {
    time,
    fps,
    autoKey,
    soleProperty,
  }: Pick<AnimationEditorState, 'time' | 'autoKey' | 'soleProperty'> & { fps: number },
): Layer {
  if (layer.locked) return layer;
  const changed = animatableProperties.reduce((result, property) => {
    const value = values[property];
    if (value === undefined || !Number.isFinite(value)) return result;
    const keyTime = keyNear(layer.tracks[property], time, fps)?.time ?? time;
    const isKeyed = autoKey || Boolean(layer.tracks[property]?.length);
    return setPropertyValue(result, property, keyTime, value, isKeyed);
  }, layer);
  return values.strokeWidth && !soleProperty && lacksStrokeColor(changed)
    ? { ...changed, stroke: firstStrokeColor }
    : changed;
}

/** Whether the layer's stroke can't be seen, however wide it is. */
export function lacksStrokeColor({ stroke, strokeGradient }: Layer): boolean {
  return !strokeGradient && ['none', 'transparent'].includes(stroke);
}

/** The colour of a stroke that gets a width first. */
export const firstStrokeColor = '#1b2335';
