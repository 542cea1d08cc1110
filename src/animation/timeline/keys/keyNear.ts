import { frameIndexAt, type Keyframe, type Track } from '#animation/document';
import { firstIndex } from '../rows/timelineLines';

/** The first key of the frame that shows at `time`, in a track that is sorted as every track of a project. */
export function keyNear(track: Track | undefined, time: number, fps: number): Keyframe | undefined {
  const frame = frameIndexAt(time, fps);
  const key = track?.[firstIndex(track, (other) => frameIndexAt(other.time, fps) >= frame)];
  return key && frameIndexAt(key.time, fps) === frame ? key : undefined;
}

/** The nearest keys on frames before and after the one that shows at `time`. */
export function keysBeside(
  track: Track | undefined,
  time: number,
  fps: number,
): [previous?: Keyframe, next?: Keyframe] {
  if (!track) return [];
  const frame = frameIndexAt(time, fps);
  return [
    track[firstIndex(track, (key) => frameIndexAt(key.time, fps) >= frame) - 1],
    track[firstIndex(track, (key) => frameIndexAt(key.time, fps) > frame)],
  ];
}
