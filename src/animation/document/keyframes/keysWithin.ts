import { clamp } from '#basics';
import { isKeyAt, type Keyframe, type Track } from './Keyframe';
import { keyframeValueAt, sortedByTime } from './keyframeValueAt';
import { newKeyId, trackMaker } from './keyMaker';
import { withPartedCurve } from './withPartedCurve';

/** The keys between 0 and `duration`. An end beyond which there were others has a key with what showed there, so that the motion up to it is the same. */
export function keysWithin(track: Track, duration: number): Track {
  const isWithin = ({ time }: Keyframe) => time >= 0 && time <= duration;
  if (track.every(isWithin)) return track;
  const keys = sortedByTime(track).map((key) => {
    const time = clamp(key.time, 0, duration);
    return isKeyAt(key, time) ? { ...key, time } : key;
  });
  const first = keys[0].time < 0 ? withKeyAt(keys, 0) : keys;
  const all = keys[keys.length - 1].time > duration ? withKeyAt(first, duration) : first;
  return all.filter(isWithin);
}

function withKeyAt(track: Track, time: number): Track {
  if (track.some((key) => isKeyAt(key, time))) return track;
  const id = newKeyId(trackMaker(track));
  const key: Keyframe = { id, time, value: keyframeValueAt(track, time, 0), easing: 'linear' };
  return withPartedCurve(sortedByTime([...track, key]), time);
}
