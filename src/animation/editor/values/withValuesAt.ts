import {
  type AnimatableProperty,
  animatableProperties,
  type Layer,
  propertyValueAt,
  restValue,
  setPropertyValue,
  withTrack,
} from '#animation/document';
import { keyNear, type PropertyValues } from '#animation/timeline';
import { generateId } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import { companionsOf, withCompanion } from './companions';

/**
 * The layer with these values at a frame, each within what a project can hold. Properties that have keys get one there, and with `autoKey` all do;
 * others change as a whole, unless they change together with one that has keys. What only goes along with another one does so at all times, and a stroke
 * that gets a width gets a colour, if it has none; neither where a `soleProperty` alone may change. A locked layer stays as it is.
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
  const companions = soleProperty ? [] : companionsOf(layer, values, { time, autoKey });
  const isLed = (property: AnimatableProperty) => companions.some((companion) => companion.property === property);
  const written = animatableProperties.reduce(
    (result, property) => {
      const value = values[property];
      if (value === undefined || !Number.isFinite(value) || isLed(property)) return result;
      const track = result.tracks[property];
      const keyTime = keyNear(track, time, fps)?.time ?? time;
      const isKeyed = autoKey || Boolean(track?.length);
      return setPropertyValue(result, property, keyTime, value, isKeyed);
    },
    withSharedKeys(layer, values, time),
  );
  const changed = companions.reduce(
    (result, companion) => withCompanion(result, companion, { time, fps, autoKey }),
    written,
  );
  return values.strokeWidth && !soleProperty && lacksStrokeColor(changed)
    ? { ...changed, stroke: firstStrokeColor }
    : changed;
}

/**
 * The layer with keys for both sides, or both scales, where both change and only one of them has keys: the other one keeps its value at these, and with
 * it the picture there its proportions.
 */
function withSharedKeys(layer: Layer, values: PropertyValues, time: number): Layer {
  const changes = (property: AnimatableProperty) => {
    const value = values[property];
    return value !== undefined && Math.abs(value - propertyValueAt(layer, property, time)) >= 1e-10;
  };
  return animatableProperties.reduce((result, property) => {
    const other = partners[property];
    if (!other || layer.tracks[property]?.length || !changes(property) || !changes(other)) return result;
    const value = restValue(layer, property);
    const keys = layer.tracks[other]?.map((key) => ({ ...key, id: generateId(), value })) ?? [];
    return withTrack(result, property, keys, value);
  }, layer);
}

const partners: Partial<Record<AnimatableProperty, AnimatableProperty>> = {
  width: 'height',
  height: 'width',
  scaleX: 'scaleY',
  scaleY: 'scaleX',
};

/** Whether the layer's stroke can't be seen, however wide it is. */
export function lacksStrokeColor({ stroke, strokeGradient }: Layer): boolean {
  return !strokeGradient && ['none', 'transparent'].includes(stroke);
}

/** The colour of a stroke that gets a width first. */
export const firstStrokeColor = '#1b2335';
