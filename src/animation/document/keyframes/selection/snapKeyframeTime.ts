import type { AnimationProject } from '../../project/AnimationProject';
import { snapToFrame } from '../frameGrid';
import { trackEntries } from '../trackEntries';
import { type AnyKeyRef, type KeyRef, keyRefString } from './KeyRef';

/**
 * Where a dragged key lands: on the frame of the nearest thing within `tolerance` seconds, else on the nearest frame.
 * It snaps to the composition's ends, the playhead, `moments` and all keys but the `excludedRefs`, which are dragged along.
 */
export function snapKeyframeTime(
  time: number,
  playhead: number,
  project: AnimationProject,
  excludedRefs: readonly AnyKeyRef[],
  tolerance: number,
  moments: readonly number[] = [],
): { time: number; snappedTo?: number } {
  const excluded = new Set(excludedRefs.map(keyRefString));
  let nearest: number | undefined;
  function consider(candidate: number, ref?: KeyRef) {
    const distance = Math.abs(candidate - time);
    if (distance > tolerance || (nearest !== undefined && distance >= Math.abs(nearest - time))) return;
    if (!ref || !excluded.has(keyRefString(ref))) nearest = candidate;
  }

  for (const candidate of [0, project.duration, playhead, ...moments]) consider(candidate);
  for (const layer of project.layers)
    for (const [property, track] of trackEntries(layer))
      for (const key of track) consider(key.time, { layerId: layer.id, property, id: key.id });

  if (nearest === undefined) return { time: snapToFrame(time, project.fps, project.duration) };
  const snapped = snapToFrame(nearest, project.fps, project.duration);
  return { time: snapped, snappedTo: snapped };
}
