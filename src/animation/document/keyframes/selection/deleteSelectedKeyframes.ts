import type { AnimationProject } from '../../project/AnimationProject';
import { withoutCompanions } from '../withoutCompanions';
import { withoutKeys } from '../withoutKeys';
import type { AnyKeyRef } from './KeyRef';
import { editSelectedTracks, selectedTracks } from './selectedTracks';
import { withTrackOfKey } from './trackOfKey';

/** Deletes the selected keys. What loses its last key rests at the value that it showed at `time`. */
export function deleteSelectedKeyframes(
  project: AnimationProject,
  refs: readonly AnyKeyRef[],
  time: number,
): AnimationProject {
  return editSelectedTracks(project, selectedTracks(project, refs), (layer, { ref, track, selected }) => {
    const rest = withoutKeys(track, (key) => selected.has(key), ref.property);
    return withoutCompanions(withTrackOfKey(layer, ref, rest, time), layer, time);
  });
}
