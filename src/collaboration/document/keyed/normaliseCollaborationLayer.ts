import { firstProperties, type Keyframe, type Layer, type LayerEffect, type Track } from '#animation/document';
import { type KeyedEffect, type KeyedKey, type KeyedLayer, type KeyedTrack, tickOf, timebaseOf } from './KeyedLayer';

/** `fps` is that of the composition that holds the layer. */
export function normaliseCollaborationLayer(layer: Layer, fps: number): KeyedLayer {
  return keyedOnce(layer, fps, ({ tracks, effects = [], ...fields }) => ({
    ...fields,
    tracks: keyedTracks(firstProperties, tracks, fps) as KeyedLayer['tracks'],
    effects: keyedOnce(effects, fps, () =>
      Object.fromEntries(effects.map((effect) => [effect.id, keyedEffect(effect, fps)])),
    ),
    effectOrder: effects.map(({ id }) => id),
  }));
}

/** The same layer has the same keyed layer each time, and so have its tracks and effects, whatever else changes in it. */
function keyedOnce<Value extends object, Keyed extends object>(
  value: Value,
  fps: number,
  key: (value: Value) => Keyed,
): Keyed {
  const known = keyedValues.get(value);
  if (known?.fps === fps) return known.keyed as Keyed; // each kind of value has its own
  const keyed = key(value);
  keyedValues.set(value, { fps, keyed });
  origins.set(keyed, { fps, value });
  return keyed;
}

const keyedValues = new WeakMap<object, { readonly fps: number; readonly keyed: object }>();

interface Origin<T> {
  readonly fps: number;
  readonly value: T;
}

const origins = new WeakMap<object, Origin<unknown>>();

/** What a keyed layer, its effects, or a track, effect or key was made from. */
export function originOf(keyed: KeyedLayer): Origin<Layer> | undefined;
export function originOf(keyed: KeyedLayer['effects']): Origin<LayerEffect[]> | undefined;
export function originOf(keyed: KeyedTrack): Origin<Track> | undefined;
export function originOf(keyed: KeyedEffect): Origin<LayerEffect> | undefined;
export function originOf(keyed: KeyedKey): Origin<Keyframe> | undefined;
export function originOf(keyed: object): Origin<unknown> | undefined {
  return origins.get(keyed);
}

function keyedEffect(effect: LayerEffect, fps: number): KeyedEffect {
  const { tracks, ...fields } = effect;
  const numbers = Object.keys(effect.params).filter((name) => typeof effect.params[name] === 'number');
  const keyed = {
    ...fields,
    tracks: keyedTracks(numbers, tracks, fps),
  };
  origins.set(keyed, { fps, value: effect });
  return keyed;
}

/** A track for each of the names, and for all others that have keys. */
function keyedTracks(
  names: readonly string[],
  tracks: Readonly<Record<string, Track>>,
  fps: number,
): Readonly<Record<string, KeyedTrack>> {
  const all = new Set([...names, ...Object.keys(tracks).filter((name) => tracks[name].length)]);
  return Object.fromEntries([...all].map((name) => [name, keyedTrack(tracks[name], fps)]));
}

function keyedTrack(track: Track = noKeys, fps: number): KeyedTrack {
  return keyedOnce(track, fps, (keys) => Object.fromEntries(keys.map((key) => [key.id, keyedKey(key, fps)])));
}

const noKeys: Track = [];

function keyedKey(key: Keyframe, fps: number): KeyedKey {
  const { time, ...fields } = key;
  const keyed = { ...fields, tick: tickOf(time, fps), timebase: timebaseOf(fps) };
  origins.set(keyed, { fps, value: key });
  return keyed;
}
