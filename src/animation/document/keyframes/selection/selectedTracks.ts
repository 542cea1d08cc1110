import type { AnimationProject, Layer } from '../../project/AnimationProject';
import type { Keyframe, Track } from '../Keyframe';
import { type AnyKeyRef, trackRefString } from './KeyRef';
import { resolveKeyRefs } from './resolveKeyRefs';

/** A track that holds selected keys. */
export interface SelectedTrack {
  layer: Layer;
  /** One of its selected keys, which tells where it is. */
  ref: AnyKeyRef;
  track: Track;
  /** In the order of the selection. */
  selected: Set<Keyframe>;
}

/** The tracks that hold selected keys. */
export function selectedTracks(project: AnimationProject, refs: readonly AnyKeyRef[]): SelectedTrack[] {
  const tracks = new Map<string, SelectedTrack>();
  for (const { key, ...found } of resolveKeyRefs(project, refs)) {
    const name = trackRefString(found.ref);
    const track = tracks.get(name) ?? { ...found, selected: new Set() };
    track.selected.add(key);
    tracks.set(name, track);
  }
  return [...tracks.values()];
}

/** The project with `edit` applied for each of the tracks to the layer that holds it; the project itself when no layer changes. */
export function editSelectedTracks(
  project: AnimationProject,
  tracks: SelectedTrack[],
  edit: (layer: Layer, track: SelectedTrack) => Layer,
): AnimationProject {
  const edited = new Map<Layer, Layer>();
  for (const track of tracks) {
    const before = edited.get(track.layer) ?? track.layer;
    const after = edit(before, track);
    if (after !== before) edited.set(track.layer, after);
  }
  return edited.size ? { ...project, layers: project.layers.map((layer) => edited.get(layer) ?? layer) } : project;
}
