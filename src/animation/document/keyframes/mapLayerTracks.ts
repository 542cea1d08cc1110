import type { Layer } from '../project/AnimationProject';
import type { Track } from './Keyframe';
import { mapTracks } from './mapTracks';

/** The layer with all its tracks, and those of its effects, each changed by `change`. */
export function mapLayerTracks(layer: Layer, change: (track: Track) => Track): Layer {
  const effects = layer.effects?.map((effect) => ({ ...effect, tracks: mapTracks(effect.tracks, change) }));
  return { ...layer, tracks: mapTracks(layer.tracks, change), ...(effects && { effects }) };
}
