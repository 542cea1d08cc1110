import type { AnimationProject } from '../../project/AnimationProject';
import { propertyValueAt } from '../layerPoseAt';
import { withoutKeys } from '../withoutKeys';
import { withTrack } from '../withTrack';
import type { KeyRef } from './KeyRef';
import { editSelectedTracks, selectedTracks } from './selectedTracks';

/** Deletes the selected keys. A property that loses its last key rests at the value that it showed at `time`. */
export function deleteSelectedKeyframes(
  project: AnimationProject,
  refs: readonly KeyRef[],
  time: number,
): AnimationProject {
  return editSelectedTracks(project, selectedTracks(project, refs), (layer, { property, track, selected }) => {
    const rest = withoutKeys(track, (key) => selected.has(key));
    return withTrack(layer, property, rest, propertyValueAt(layer, property, time));
  });
}
