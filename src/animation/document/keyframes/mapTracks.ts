import type { Layer } from '../project/AnimationProject';
import type { Track } from './Keyframe';

/** All tracks of a layer or of an effect, each changed by `change`. */
export function mapTracks<Tracks extends Layer['tracks']>(tracks: Tracks, change: (track: Track) => Track): Tracks {
  const entries = Object.entries(tracks).map(([name, track]) => [name, track && change(track)]);
  return Object.fromEntries(entries);
}
