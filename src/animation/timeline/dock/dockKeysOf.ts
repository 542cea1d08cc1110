import {
  isKeyOnFrame,
  type Keyframe,
  type KeyframeGroup,
  type KeyRef,
  keyframeGroupProperties,
  type Layer,
  type Track,
} from '#animation/document';
import { sortedKeysCopy } from '../curves/sortedKeysCopy';

/** The keys of a group as they lie around the playhead. */
export function dockKeysOf(layer: Layer, group: KeyframeGroup, time: number, fps: number) {
  const properties = keyframeGroupProperties(group);
  const tracks = properties.map((property) => layer.tracks[property] ?? []);
  const halfFrame = 0.5 / fps;
  const keys = tracks.map((track) => dockReferenceKey(track, time, fps));
  return {
    /** Whether each property has a key at the playhead. */
    isKeyed: tracks.every((track) => track.some((key) => isKeyOnFrame(key, time, fps))),
    hasPrevious: tracks.some((track) => track.some((key) => key.time < time - halfFrame)),
    hasNext: tracks.some((track) => track.some((key) => key.time > time + halfFrame)),
    /** Of each property that has keys, the one whose curve counts at the playhead. */
    references: properties.flatMap((property, k): KeyRef[] => {
      const id = keys[k]?.id;
      return id === undefined ? [] : [{ layerId: layer.id, property, id }];
    }),
    /** The first of their curves; nothing without keys. */
    curve: keys.find((key) => key !== undefined),
  };
}

/** The key at the playhead, else the last one before it, else the first. */
function dockReferenceKey(track: Track, time: number, fps: number): Keyframe | undefined {
  const keys = sortedKeysCopy(track);
  return keys.find((key) => isKeyOnFrame(key, time, fps)) ?? keys.findLast((key) => key.time <= time) ?? keys[0];
}
