import type { Keyframe, Track } from '#animation/document';
import { firstIndex } from '../rows/timelineLines';

/** The key less than half a frame from `time`, in a track that is sorted as every track of a project. */
export function keyNear(track: Track | undefined, time: number, fps: number): Keyframe | undefined {
  const key = track?.[firstIndex(track, (other) => other.time > time - 0.5 / fps)];
  return key && key.time < time + 0.5 / fps ? key : undefined;
}

/** The nearest keys that lie more than half a frame before and after `time`. */
export function keysBeside(
  track: Track | undefined,
  time: number,
  fps: number,
): [previous?: Keyframe, next?: Keyframe] {
  if (!track) return [];
  return [
    track[firstIndex(track, (key) => key.time >= time - 0.5 / fps) - 1],
    track[firstIndex(track, (key) => key.time > time + 0.5 / fps)],
  ];
}
