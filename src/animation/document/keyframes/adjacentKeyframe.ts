/*
 * Goes through the tracks of one layer or of all and keeps the best key so far, in one pass and
 * with no need of sorted keys. Nearness is measured in seconds, but what counts as beyond in whole
 * frames.
 */
import type { AnimatableProperty, AnimationProject } from '../project/AnimationProject';
import { frameIndexAt } from './frameGrid';
import type { KeyRef } from './selection/KeyRef';
import { trackEntries } from './trackEntries';

/** The nearest key before or after `time`, on another frame than the one that shows there, of one layer or of all. */
export function adjacentKeyframe(
  project: AnimationProject,
  layerId: string | null | undefined,
  time: number,
  direction: 'prev' | 'next',
  properties?: AnimatableProperty | readonly AnimatableProperty[],
): { time: number; ref: KeyRef } | undefined {
  const frame = frameIndexAt(time, project.fps);
  const sign = direction === 'next' ? 1 : -1;
  let found: { time: number; ref: KeyRef } | undefined;
  for (const layer of project.layers) {
    // An empty id, like null, lets all layers through.
    if (layerId && layer.id !== layerId) continue;
    for (const property of properties ? [properties].flat() : trackEntries(layer).map(([name]) => name))
      for (const key of layer.tracks[property] ?? []) {
        // At 60 fps a key at 0.1667 s is on frame 10, so from there "next" passes over it.
        const isBeyond = (frameIndexAt(key.time, project.fps) - frame) * sign > 0;
        // Of keys at equal times the first one met stays.
        if (isBeyond && (!found || (key.time - found.time) * sign < 0))
          found = { time: key.time, ref: { layerId: layer.id, property, id: key.id } };
      }
  }
  return found;
}
