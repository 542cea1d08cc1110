import { type KeyframeGroup, type KeyRef, keyframeGroupProperties, type Layer } from '#animation/document';
import { keyNear, keysBeside } from '../keys/keyNear';

/** The keys of a group as they lie around the playhead. */
export function dockKeysOf(layer: Layer, group: KeyframeGroup, time: number, fps: number) {
  const around = keyframeGroupProperties(group).map((property) => {
    const track = layer.tracks[property];
    const [previous, next] = keysBeside(track, time, fps);
    const here = keyNear(track, time, fps);
    const nearest = here ?? previous ?? next;
    /** The one whose curve counts at the playhead. No way leads on from the last key, so for that it is the way there. */
    const counts = nearest === track?.at(-1) ? (track?.at(-2) ?? nearest) : nearest;
    return { property, previous, here, next, counts };
  });
  return {
    /** Whether each property has a key at the playhead. */
    isKeyed: around.every(({ here }) => here),
    hasPrevious: around.some(({ previous }) => previous),
    hasNext: around.some(({ next }) => next),
    /** Of each property that has keys, the one whose curve counts at the playhead. */
    references: around.flatMap(({ property, counts }): KeyRef[] =>
      counts ? [{ layerId: layer.id, property, id: counts.id }] : [],
    ),
    /** The first of their curves; nothing without keys. */
    curve: around.find(({ counts }) => counts)?.counts,
  };
}
