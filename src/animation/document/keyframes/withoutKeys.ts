import { easingCurves } from './easing';
import { joinEasingCurves } from './joinEasingCurves';
import type { Keyframe, Track } from './Keyframe';
import { withCurve } from './withCurve';

/** The track without some of its keys. One that only parted a curve leaves the motion as it was, and so ends what `withPartedCurve` began. */
export function withoutKeys(track: Track, isRemoved: (key: Keyframe) => boolean): Track {
  const rest: Keyframe[] = [];
  track.forEach((key, k) => {
    const previous = rest.at(-1);
    if (!isRemoved(key)) rest.push(key);
    else if (previous && track[k + 1]) rest[rest.length - 1] = withJoinedCurve(previous, key, track[k + 1]);
  });
  return rest;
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
