import type { AnimatableProperty } from '../project/AnimationProject';
import { easingCurves } from './easing';
import { joinEasingCurves } from './joinEasingCurves';
import type { Keyframe, Track } from './Keyframe';
import { keyMaker } from './keyMaker';
import { withCurve } from './withCurve';
import { withMotionBehind } from './withMotionBehind';

/**
 * The track without some of its keys. One that only parted a curve leaves the motion as it was, and so ends what `withPartedCurve` began. A ready motion of
 * `property` that went on from a key of somebody's own goes on from the one before it.
 */
export function withoutKeys(track: Track, isRemoved: (key: Keyframe) => boolean, property?: AnimatableProperty): Track {
  const rest: Keyframe[] = [];
  track.forEach((key, k) => {
    const previous = rest.at(-1);
    if (!isRemoved(key)) rest.push(key);
    else if (previous && track[k + 1]) rest[rest.length - 1] = withJoinedCurve(previous, key, track[k + 1]);
  });
  const last = track.findLast((key) => isRemoved(key) && !keyMaker(key));
  const index = last ? rest.findLastIndex(({ time }) => time < last.time) : -1;
  return property && last && index >= 0 ? withMotionBehind(rest, index, last.value, property) : rest;
}

function withJoinedCurve(previous: Keyframe, key: Keyframe, next: Keyframe): Keyframe {
  if (previous.easing === 'hold' || key.easing === 'hold' || !(previous.bezier ?? key.bezier)) return previous;
  const middle = [
    (key.time - previous.time) / (next.time - previous.time),
    (key.value - previous.value) / (next.value - previous.value),
  ] as const;
  const halves = [previous.bezier ?? easingCurves[previous.easing], key.bezier ?? easingCurves[key.easing]] as const;
  const bezier = joinEasingCurves(...halves, middle);
  return bezier ? withCurve(previous, bezier) : previous;
}
