import { generateId } from '#basics';
import type { AnimationProject } from '../../project/AnimationProject';
import { frameIndexAt } from '../frameGrid';
import type { Keyframe, Track } from '../Keyframe';
import { sortedByTime } from '../keyframeValueAt';
import type { AnyKeyRef } from './KeyRef';
import { editSelectedTracks, type SelectedTrack, selectedTracks } from './selectedTracks';
import { withTrackOfKey } from './trackOfKey';

/** A duplicate lands just where it is sent or not at all; a forward one goes on to the next free frames. */
export type ShiftMode = 'move' | 'duplicate' | 'duplicate-forward';

/**
 * Moves or copies the selected keys by `delta` seconds, all by the same number of frames and within the composition.
 * Where a key would land on another one nothing changes. `created` names the copies.
 */
export function shiftSelectedKeyframes(
  project: AnimationProject,
  refs: readonly AnyKeyRef[],
  delta: number,
  mode: ShiftMode,
): { project: AnimationProject; created: AnyKeyRef[] } {
  const { fps, duration } = project;
  const tracks = selectedTracks(project, refs);
  const shift = freeShift(project, tracks, delta, mode);
  const created: AnyKeyRef[] = [];
  if (!shift) return { project, created };

  const shifted = editSelectedTracks(project, tracks, (layer, { ref, track, selected }) => {
    const landing = [...selected].map((key): Keyframe => {
      const time = Math.min(duration, (frameIndexAt(key.time, fps) + shift) / fps);
      return { ...key, id: mode === 'move' ? key.id : generateId(), time };
    });
    if (mode !== 'move') created.push(...landing.map(({ id }) => ({ ...ref, id })));
    const keys = sortedByTime([...stayingKeys(track, selected, mode), ...landing]);
    return withTrackOfKey(layer, ref, keys);
  });
  return { project: shifted, created };
}

/** Moves the selected keys by `delta` seconds, under the rules of `shiftSelectedKeyframes`. */
export function moveSelectedKeyframes(
  project: AnimationProject,
  refs: readonly AnyKeyRef[],
  delta: number,
): AnimationProject {
  return shiftSelectedKeyframes(project, refs, delta, 'move').project;
}

/** Copies the selected keys `delta` seconds on; with `forward` to the next frames that are free. */
export function duplicateSelectedKeyframes(
  project: AnimationProject,
  refs: readonly AnyKeyRef[],
  delta: number,
  forward = false,
): { project: AnimationProject; created: AnyKeyRef[] } {
  return shiftSelectedKeyframes(project, refs, delta, forward ? 'duplicate-forward' : 'duplicate');
}

/** The shift in frames that is possible; 0 when none is. */
function freeShift({ fps, duration }: AnimationProject, tracks: SelectedTrack[], delta: number, mode: ShiftMode) {
  if (!tracks.length || !Number.isFinite(delta)) return 0;
  const frameOf = (key: Keyframe) => frameIndexAt(key.time, fps);
  const groups = tracks.map(({ track, selected }) => ({
    sources: [...selected].map(frameOf),
    occupied: new Set(stayingKeys(track, selected, mode).map(frameOf)),
  }));
  if (groups.some(({ sources }) => new Set(sources).size < sources.length)) return 0;

  const frames = groups.flatMap(({ sources }) => sources);
  const room = frameIndexAt(duration, fps) - Math.max(...frames);
  let shift = Math.min(room, Math.max(-Math.min(...frames), frameIndexAt(delta, fps)));
  if (!shift) return 0;
  while (groups.some(({ sources, occupied }) => sources.some((frame) => occupied.has(frame + shift)))) {
    if (mode !== 'duplicate-forward' || shift >= room) return 0;
    shift++;
  }
  return shift;
}

/** The keys whose frames are taken. */
function stayingKeys(track: Track, selected: Set<Keyframe>, mode: ShiftMode): Track {
  return mode === 'move' ? track.filter((key) => !selected.has(key)) : track;
}
