import { generateId } from '#basics';
import type { Track } from '../keyframes/Keyframe';
import { mapTracks } from '../keyframes/mapTracks';
import type { Layer } from './AnimationProject';

/** A copy of the layer that shares no identifier with it: the layer, its keys, its effects and their keys get new ones. */
export function layerWithNewIds(layer: Layer, newId = generateId): Layer {
  const withNewIds = (track: Track): Track => track.map((key) => ({ ...key, id: newId() }));
  const effects = layer.effects?.map((effect) => ({
    ...effect,
    id: newId(),
    tracks: mapTracks(effect.tracks, withNewIds),
  }));
  return {
    ...layer,
    id: newId(),
    tracks: mapTracks(layer.tracks, withNewIds),
    ...(effects && { effects }),
  };
}
