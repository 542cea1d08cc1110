import {
  type AnimatableProperty,
  frameIndexAt,
  type Keyframe,
  type KeyframeGroup,
  type KeyRef,
  keyframeGroupProperties,
  type Layer,
  type Track,
} from '#animation/document';
import { keyNear, keysBeside } from '../keys/keyNear';

/** The keys of a group as they lie around the playhead. */
export function dockKeysOf(layer: Layer, group: KeyframeGroup, time: number, fps: number) {
  const around = keyframeGroupProperties(group).map((property) => {
    const track = layer.tracks[property];
    const [previous, next] = keysBeside(track, time, fps);
    const here = keyNear(track, time, fps);
    const nearest = here ?? previous ?? next;
    return { property, track, previous, here, next, nearest };
  });
  const keyed = around.flatMap(({ property, track, nearest }) =>
    track && nearest ? [{ property, track, key: nearest }] : [],
  );
  const ways = waysAround(keyed, fps);
  return {
    /** Whether each property has a key at the playhead. */
    isKeyed: around.every(({ here }) => here),
    hasPrevious: around.some(({ previous }) => previous),
    hasNext: around.some(({ next }) => next),
    /** For each property that has keys, the key whose curve counts at the playhead. */
    references: ways.map(({ property, key }): KeyRef => ({ layerId: layer.id, property, id: key.id })),
    /** The first of their curves; nothing without keys. */
    curve: ways[0]?.key,
    /** Whether these keys shape the way that has just ended, because none leads on. */
    isArrival: ways.length > 0 && !keyed.some(({ key }) => key === ways[0].key),
  };
}

interface KeyOfTrack {
  property: AnimatableProperty;
  track: Track;
  key: Keyframe;
}

/** The keys that begin the ways from `keys`. Where none leads on, these are the ways to the latest of them. */
function waysAround(keys: readonly KeyOfTrack[], fps: number): readonly KeyOfTrack[] {
  const frameOf = ({ key }: KeyOfTrack) => frameIndexAt(key.time, fps);
  const leftFrames = new Set(keys.filter(({ track, key }) => key !== track.at(-1)).map(frameOf));
  if (leftFrames.size) return keys.filter((key) => leftFrames.has(frameOf(key)));
  const end = Math.max(...keys.map(frameOf));
  const arrivals = keys.flatMap((last) => {
    const before = frameOf(last) === end && last.track.at(-2);
    return before ? [{ ...last, key: before }] : [];
  });
  return arrivals.length ? arrivals : keys;
}
