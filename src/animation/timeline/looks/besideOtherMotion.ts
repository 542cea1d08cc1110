import { type Keyframe, type MotionPreset, motionKind, sameKeyTime, type Track } from '#animation/document';
import { isSameNumber } from '#basics';

/** What a transition does with its layer, and when it begins and ends, in seconds on the frame grid. */
export interface Passage {
  kind: MotionPreset['category'];
  from: number;
  to: number;
  fps: number;
}

/** Whether a ready exit has taken the value away before this time, or a ready entrance has yet to bring it: what it is at rest counts then. */
export function isAway(track: Track, time: number, rest: number): boolean {
  const last = track.findLastIndex((key) => key.time < time + sameKeyTime);
  const next = track.findIndex((key) => key.time > time - sameKeyTime);
  return isEnd(track[last], track[last + 1], 'exit', rest) || isEnd(track[next], track[next - 1], 'entrance', rest);
}

/** Whether a key is where a passage ends or begins while the layer is away. */
function isEnd(key: Keyframe | undefined, beyond: Keyframe | undefined, kind: Passage['kind'], rest: number): boolean {
  const goesOn = beyond && motionKind(beyond) === kind && beyond.easing !== 'hold';
  return key !== undefined && motionKind(key) === kind && !isAtRest(key, rest) && !goesOn;
}

/**
 * The track without the ready entrances and exits for which a new one leaves no sense: a layer that is gone can't leave once more, and it neither shows
 * before it comes nor after it has left.
 */
export function withoutOverruled(track: Track, { kind, from, to, fps }: Passage, rest: number): Track {
  const before = track.filter((key) => key.time < from - sameKeyTime);
  const behind = track.filter((key) => key.time > to + sameKeyTime);
  const within = track.filter((key) => !before.includes(key) && !behind.includes(key));
  const isMade = (by: Passage['kind']) => (key: Keyframe) => motionKind(key) === by;
  const rests = (by: Passage['kind']) => (key: Keyframe) => isMade(by)(key) && isAtRest(key, rest);
  if (kind === 'entrance') {
    const isFirst = ![...before, ...within].some(isMade('entrance'));
    return [
      ...withoutLast(before, rests('exit')),
      ...within,
      ...(isFirst ? withoutFirst(behind, isMade('entrance')) : behind),
    ];
  }
  if (kind === 'exit') {
    const last = before.at(-1);
    const isGone = last && isMade('exit')(last) && !isAtRest(last, rest);
    // An entrance that began with it has held the layer back until then.
    const isHeldBack = (key: Keyframe) =>
      isMade('entrance')(key) && key.easing === 'hold' && key.time > from - 1 / fps - sameKeyTime;
    return [
      ...withoutLast(before, isGone ? isMade('exit') : isHeldBack),
      ...within,
      ...withoutFirst(behind, (key) => isMade('exit')(key) || rests('entrance')(key)),
    ];
  }
  return track;
}

const isAtRest = ({ value }: Keyframe, rest: number) => isSameNumber(value, rest);

function withoutFirst(track: Track, isDropped: (key: Keyframe) => boolean): Track {
  const kept = track.findIndex((key) => !isDropped(key));
  return kept < 0 ? [] : track.slice(kept);
}

function withoutLast(track: Track, isDropped: (key: Keyframe) => boolean): Track {
  return track.slice(0, track.findLastIndex((key) => !isDropped(key)) + 1);
}
