import type { Keyframe, Track } from '../keyframes/Keyframe';
import { keyMaker, newKeyId } from '../keyframes/keyMaker';
import { mapTracks } from '../keyframes/mapTracks';
import type { Layer } from './AnimationProject';

/** A copy of the layer that shares no identifier with it: the layer, its keys, its effects and their keys get new ones. Keys still tell what made them. */
export function layerWithNewIds(layer: Layer, newId = newIdOf): Layer {
  const withNewIds = (track: Track): Track => track.map((key) => ({ ...key, id: newId(key) }));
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

const newIdOf = (key?: Keyframe) => newKeyId(key && keyMaker(key));
