import type { Track } from '../keyframes/Keyframe';
import { sortedByTime } from '../keyframes/keyframeValueAt';
import { keysWithin } from '../keyframes/keysWithin';
import { mapLayerTracks } from '../keyframes/mapLayerTracks';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { listCompositionFrames, withEachLayer } from '../project/projectLayers';

/**
 * The project with the keys of each track by time, within their composition, and each with a time and an id of its own; mostly itself. With others nobody
 * could open its file any more, nor publish or share it. Two devices make the same of it.
 */
export function withKeysInOrder(project: AnimationProject): AnimationProject {
  const isInOrder = (layer: Layer, duration: number) => endOfKeys(layer) <= duration;
  if (listCompositionFrames(project).every(({ layers, duration }) => layers.every((each) => isInOrder(each, duration))))
    return project;
  return withEachLayer(project, (layer, { duration }) =>
    isInOrder(layer, duration) ? layer : mapLayerTracks(layer, (track) => inOrder(track, duration)),
  );
}

/** The time of the last key; never, where the keys aren't in order. A layer never changes in place, so it has to be looked through only once. */
function endOfKeys(layer: Layer): number {
  const known = endsOfKeys.get(layer);
  if (known !== undefined) return known;
  const tracks = [layer, ...(layer.effects ?? [])].flatMap((owner) => Object.values<Track>(owner.tracks));
  const end = Math.max(0, ...tracks.map(endOfTrack));
  endsOfKeys.set(layer, end);
  return end;
}

const endsOfKeys = new WeakMap<Layer, number>();

function endOfTrack(track: Track): number {
  let end = -1;
  for (const { time } of track) {
    if (time < 0 || time <= end) return Number.POSITIVE_INFINITY;
    end = time;
  }
  return new Set(track.map(({ id }) => id)).size < track.length ? Number.POSITIVE_INFINITY : end;
}

/** Of several keys at one time the last one counts, as it did before. */
function inOrder(track: Track, duration: number): Track {
  const sorted = sortedByTime(track);
  const known = new Set(track.map(({ id }) => id));
  const taken = new Set<string>();
  return keysWithin(sorted, duration)
    .filter(({ time }, place, keys) => time !== keys[place + 1]?.time)
    .map((key) => {
      // A new key at an end stands for those beyond it.
      let { id } = known.has(key.id) ? key : sorted[key.time > 0 ? sorted.length - 1 : 0];
      while (taken.has(id)) id = `x${id}`;
      taken.add(id);
      return id === key.id ? key : { ...key, id };
    });
}
