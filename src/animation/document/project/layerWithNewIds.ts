import { generateId } from '#basics';
import type { Track } from '../keyframes/Keyframe';
import { mapTracks } from '../keyframes/mapTracks';
import type { Layer } from './AnimationProject';

/** A copy of the layer that shares no identifier with it: the layer, its keys, its effects and their keys get new ones. */
export function layerWithNewIds(layer: Layer): Layer {
  const effects = layer.effects?.map((effect) => ({
    ...effect,
    id: generateId(),
    tracks: mapTracks(effect.tracks, trackWithNewIds),
  }));
  return {
    ...layer,
    id: generateId(),
    tracks: mapTracks(layer.tracks, trackWithNewIds),
    ...(effects && { effects }),
  };
}

function trackWithNewIds(track: Track): Track {
  return track.map((key) => ({ ...key, id: generateId() }));
}
