import type { AnimatableProperty, AnimationProject, Layer } from '../../project/AnimationProject';
import type { Keyframe, Track } from '../Keyframe';
import { trackEntries } from '../trackEntries';
import type { KeyRef } from './KeyRef';
import { resolveKeyRefs } from './resolveKeyRefs';

/** A track that holds selected keys. */
export interface SelectedTrack {
  layer: Layer;
  property: AnimatableProperty;
  track: Track;
  /** In the order of the selection. */
  selected: Set<Keyframe>;
}

/** The tracks that hold selected keys, in the order of the project's layers. */
export function selectedTracks(project: AnimationProject, refs: readonly KeyRef[]): SelectedTrack[] {
  const selections = new Map<string, Set<Keyframe>>();
  for (const { layer, property, key } of resolveKeyRefs(project, refs)) {
    const name = `${layer.id}:${property}`;
    selections.set(name, (selections.get(name) ?? new Set()).add(key));
  }
  return project.layers.flatMap((layer) =>
    trackEntries(layer).flatMap(([property, track]) => {
      const selected = selections.get(`${layer.id}:${property}`);
      return selected ? [{ layer, property, track, selected }] : [];
    }),
  );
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
