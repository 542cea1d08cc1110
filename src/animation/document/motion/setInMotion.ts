import { isSameNumber } from '#basics';
import { keyframeValueAt } from '../keyframes/keyframeValueAt';
import { keyMaker } from '../keyframes/keyMaker';
import { restValue } from '../keyframes/restValue';
import { trackEntries } from '../keyframes/trackEntries';
import { withoutCompanions } from '../keyframes/withoutCompanions';
import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { applyMotionPreset, type MotionOptions } from './applyMotionPreset';
import { findMotionPreset } from './motionPresets';
import { timeOfMotion, withMotionsBefore } from './withMotionsBefore';
import { withoutRemains } from './withoutRemains';

/** `applyMotionPreset` for a layer that may have been keyed and moved by hand: the motion begins where the layer is at `time`. */
export function setInMotion(
  layer: Layer,
  presetId: string,
  duration: number,
  time: number,
  options: MotionOptions = {},
): Layer {
  const preset = findMotionPreset(presetId);
  const properties = preset?.properties ?? [];
  const bases = properties.map((property) => [property, baseAt(layer, property, time)]);
  const based: Layer = { ...layer, ...Object.fromEntries(bases) };
  const resting =
    preset?.category === 'motion' ? withoutCompanions(withoutTracks(based, properties), layer, time) : based;
  const moving = applyMotionPreset(resting, presetId, duration, options);
  if (!preset || moving === resting) return layer;
  return withoutRemains(withMotionsBefore(moving, layer, preset), layer, preset.category, timeOfMotion(moving, preset));
}

function withoutTracks(layer: Layer, properties: readonly AnimatableProperty[]): Layer {
  return { ...layer, tracks: Object.fromEntries(trackEntries(layer).filter(([name]) => !properties.includes(name))) };
}

/**
 * Where the layer rests beside its keys, as long as these still lead there: an earlier motion was around that, or ends with it. Otherwise the layer is
 * where its keys have it now, unless nothing would show of it.
 */
function baseAt(layer: Layer, property: AnimatableProperty, time: number): number {
  const rest = restValue(layer, property);
  const track = layer.tracks[property];
  // Keys that somebody has set mostly begin at rest, and lead away from there.
  const ends = track?.some(keyMaker) ? track : track?.slice(-1);
  if (!ends?.length || ends.some(({ value }) => isSameNumber(value, rest))) return rest;
  const value = keyframeValueAt(track ?? [], time, rest);
  return value === 0 && shrinking.has(property) ? rest : value;
}

const shrinking: ReadonlySet<AnimatableProperty> = new Set(['scaleX', 'scaleY', 'opacity']);
