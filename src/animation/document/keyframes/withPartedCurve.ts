import { easingCurves } from './easing';
import { isKeyAt, type Keyframe, type Track } from './Keyframe';
import { keyMaker } from './keyMaker';
import { splitEasingCurve } from './splitEasingCurve';

/**
 * The track whose new linear key at `time` takes over the rest of the curve that it parts. On the curve it leaves the motion as it was; with another
 * value it bends the motion no more than that takes.
 */
export function withPartedCurve(track: Track, time: number): Track {
  const index = track.findIndex((key) => isKeyAt(key, time));
  const [previous, key, next] = [track[index - 1], track[index], track[index + 1]];
  return previous && next ? track.toSpliced(index - 1, 2, ...partedKeys(previous, key, next)) : track;
}

function partedKeys(previous: Keyframe, key: Keyframe, next: Keyframe): [previous: Keyframe, key: Keyframe] {
  // A ready motion only rests there, and what somebody sets next shall move.
  if (previous.value === next.value && keyMaker(previous)) {
    const { bezier: _, ...plain } = previous;
    return [{ ...plain, easing: 'linear' }, key];
  }
  if (previous.easing === 'hold') return [previous, { ...key, easing: 'hold' }];
  if (previous.easing === 'linear' && !previous.bezier) return [previous, key];
  const shareOf = (part: 'time' | 'value') => (key[part] - previous[part]) / (next[part] - previous[part]);
  const curve = previous.bezier ?? easingCurves[previous.easing];
  const halves = splitEasingCurve(curve, shareOf('time'), shareOf('value'));
  if (!halves) return [previous, key];
  return [
    { ...previous, easing: 'linear', bezier: halves[0] },
    { ...key, bezier: halves[1] },
  ];
}
