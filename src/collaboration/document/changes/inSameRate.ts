import { type KeyedLayer, type KeyedTrack, timebaseOf } from '../keyed/KeyedLayer';
import type { Sides } from './joinLayers';
import type { PlacedLayer } from './PlacedLayer';

/** The versions of a layer with all keys in frames of the composition where it comes to lie: a group can have another rate than what it was taken from. */
export function inSameRate(
  versions: readonly (PlacedLayer | undefined)[],
  sides: Sides,
): readonly (PlacedLayer | undefined)[] {
  const [, own, other] = versions;
  const home = (own ?? other)?.home ?? '';
  const fps = sides.map(({ compositions }) => compositions[home]?.fps).find((each) => each);
  if (!fps) return versions;
  return versions.map((version) => version && { ...version, layer: inRate(version.layer, timebaseOf(fps)) });
}

function inRate(layer: KeyedLayer, timebase: number): KeyedLayer {
  const tracks = [layer, ...Object.values(layer.effects)].flatMap((part) => Object.values<KeyedTrack>(part.tracks));
  if (tracks.every((track) => Object.values(track).every((key) => key.timebase === timebase))) return layer;
  const timed = <Part extends Pick<KeyedLayer['effects'][string], 'tracks'>>(part: Part): Part => ({
    ...part,
    tracks: mapValues(part.tracks, (track) =>
      mapValues(track, (key) => ({ ...key, tick: Math.round((key.tick / key.timebase) * timebase), timebase })),
    ),
  });
  return { ...timed(layer), effects: mapValues(layer.effects, timed) };
}

function mapValues<Value>(values: Readonly<Record<string, Value>>, change: (value: Value) => Value) {
  return Object.fromEntries(Object.entries(values).map(([name, value]) => [name, change(value)]));
}
