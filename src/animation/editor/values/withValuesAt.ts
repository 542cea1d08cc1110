import {
  type AnimatableProperty,
  addKeyOnCurve,
  animatableProperties,
  isKeyAt,
  isReadyMade,
  keyMaker,
  type Layer,
  partnerKeyId,
  propertyValueAt,
  restValue,
  setPropertyValue,
  trackMaker,
  withMotionBehind,
  withTrack,
} from '#animation/document';
import { keyNear, type PropertyValues } from '#animation/timeline';
import type { AnimationEditorState } from '../AnimationEditorState';
import { companionsOf, withCompanion } from './companions';
import { type Moment, withValueForAll } from './withValueForAll';

export interface DragOfLayer {
  /** Somebody takes the layer to another place by hand, and means both ways of it. */
  isDragged?: boolean;
}

/**
 * The layer with these values at a frame, each within what a project can hold. Properties that somebody has keyed get a key there, and with `autoKey` all
 * do; others change as a whole, with their ready motion, unless they change together with one that has such keys. What only goes along with another one
 * does so at all times, and a stroke that gets a width gets a colour, if it has none; neither where a `soleProperty` alone may change. A locked layer stays
 * as it is.
 */
export function withValuesAt(
  layer: Layer,
  values: PropertyValues,
  moment: Moment & Pick<AnimationEditorState, 'soleProperty'> & DragOfLayer,
): Layer {
  if (layer.locked) return layer;
  const { time, autoKey, soleProperty } = moment;
  const companions = soleProperty ? [] : companionsOf(layer, values, { time, autoKey });
  const isLed = (property: AnimatableProperty) => companions.some((companion) => companion.property === property);
  const given = animatableProperties.flatMap((property): [AnimatableProperty, number][] => {
    const value = values[property];
    return value === undefined || !Number.isFinite(value) || isLed(property) ? [] : [[property, value]];
  });
  const keyedAlike = withKeysOfPartners(layer, values, time);
  const moved = given.reduce(
    (result, [property, value]) => withValueForAll(result, property, value, moment) ?? result,
    keyedAlike,
  );
  const isMoved = (property: AnimatableProperty) => moved.tracks[property] !== keyedAlike.tracks[property];
  const written = given.reduce(
    (result, [property, value]) => (isMoved(property) ? result : withValueHere(result, property, value, moment)),
    withSharedKeys(moved, values, moment),
  );
  const changed = companions.reduce(
    (result, companion) => withCompanion(result, companion, layer, moment, isMoved(companion.leader)),
    written,
  );
  return values.strokeWidth && !soleProperty && lacksStrokeColor(changed)
    ? { ...changed, stroke: firstStrokeColor }
    : changed;
}

/** The layer with the value at this moment, which is a key's where the property has some. A ready motion behind that goes on from there. */
function withValueHere(
  layer: Layer,
  property: AnimatableProperty,
  value: number,
  { time, fps, autoKey }: Moment,
): Layer {
  const track = layer.tracks[property];
  const keyTime = keyNear(track, time, fps)?.time ?? time;
  const maker = autoKey ? undefined : trackMaker(track);
  const keyed = setPropertyValue(layer, property, keyTime, value, autoKey || Boolean(track?.length), maker);
  const keys = keyed.tracks[property] ?? [];
  const index = keys.findIndex((key) => isKeyAt(key, keyTime));
  const shown = propertyValueAt(layer, property, keyTime);
  return index < 0 ? keyed : withTrack(keyed, property, withMotionBehind(keys, index, shown, property), shown);
}

/**
 * The layer with keys for both sides, or both scales, where both change and only one of them has keys: the other one keeps its value at these, and with
 * it the picture there its proportions. So do X and Y of a layer that is dragged, which stays where it was at all keys that somebody has set.
 */
function withSharedKeys(layer: Layer, values: PropertyValues, { time, isDragged }: Moment & DragOfLayer): Layer {
  const places = isDragged ? changedPlaces(layer, values, time) : [];
  return [...changedPartners(layer, values, time), ...places].reduce((result, [property, other]) => {
    if (layer.tracks[property]?.length) return result;
    const value = restValue(layer, property);
    const keys = layer.tracks[other]?.map((key) => ({ ...key, id: partnerKeyId(key), value })) ?? [];
    return withTrack(result, property, keys, value);
  }, layer);
}

/** The same where a ready motion moves both, and somebody has keyed only one of them. */
function withKeysOfPartners(layer: Layer, values: PropertyValues, time: number): Layer {
  return changedPartners(layer, values, time).reduce((result, [property, other]) => {
    const set = layer.tracks[other]?.filter((key) => !keyMaker(key)) ?? [];
    if (!isReadyMade(layer.tracks[property])) return result;
    return set.reduce((keyed, key) => addKeyOnCurve(keyed, property, key.time), result);
  }, layer);
}

type Partners = [AnimatableProperty, AnimatableProperty];

/** Each side or scale that gets another value together with the other one. */
function changedPartners(layer: Layer, values: PropertyValues, time: number): Partners[] {
  return animatableProperties.flatMap((property) => {
    const other = partners[property];
    const isChanged = other && [property, other].every((each) => changes(layer, values, each, time));
    return isChanged ? [[property, other]] : [];
  });
}

/** X or Y, where it gets another value and the other one has more than a ready motion, which moves as a whole. */
function changedPlaces(layer: Layer, values: PropertyValues, time: number): Partners[] {
  const places: Partners[] = [
    ['x', 'y'],
    ['y', 'x'],
  ];
  return places.filter(
    ([property, other]) => changes(layer, values, property, time) && !isReadyMade(layer.tracks[other]),
  );
}

function changes(layer: Layer, values: PropertyValues, property: AnimatableProperty, time: number): boolean {
  const value = values[property];
  return value !== undefined && Math.abs(value - propertyValueAt(layer, property, time)) >= 1e-10;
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
