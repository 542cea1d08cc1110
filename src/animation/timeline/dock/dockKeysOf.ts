import { type KeyframeGroup, type KeyRef, keyframeGroupProperties, type Layer } from '#animation/document';
import { keyNear, keysBeside } from '../keys/keyNear';

/** The keys of a group as they lie around the playhead. */
export function dockKeysOf(layer: Layer, group: KeyframeGroup, time: number, fps: number) {
  const around = keyframeGroupProperties(group).map((property) => {
    const track = layer.tracks[property];
    const [previous, next] = keysBeside(track, time, fps);
    const here = keyNear(track, time, fps);
    const nearest = here ?? previous ?? next;
    return { property, previous, here, next, nearest, before: nearest === track?.at(-1) ? track?.at(-2) : undefined };
  });
  const keyed = around.filter(({ nearest }) => nearest);
  /** No way leads on from the last key of a track, so where all of them are last ones, the way there counts. */
  const isArrival = keyed.every(({ before }) => before);
  const counted = keyed.flatMap(({ property, nearest, before }) => {
    const key = isArrival ? before : nearest;
    return key ? [{ property, key }] : [];
  });
  return {
    /** Whether each property has a key at the playhead. */
    isKeyed: around.every(({ here }) => here),
    hasPrevious: around.some(({ previous }) => previous),
    hasNext: around.some(({ next }) => next),
    /** For each property that has keys, the key whose curve counts at the playhead. */
    references: counted.map(({ property, key }): KeyRef => ({ layerId: layer.id, property, id: key.id })),
    /** The first of their curves; nothing without keys. */
    curve: counted[0]?.key,
  };
}
