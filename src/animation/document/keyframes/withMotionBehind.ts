import { isSameNumber } from '#basics';
import { storableValue } from '../file/fileLayerRanges';
import type { AnimatableProperty } from '../project/AnimationProject';
import { changeOfAll, isAmount } from './changeOfAll';
import type { Track } from './Keyframe';
import { isReadyMade } from './keyMaker';

/**
 * The track with the ready motion behind the key at `index`, which was resting at the value that showed there: it goes on from what that key has now, as it
 * would lead the layer back otherwise.
 */
export function withMotionBehind(track: Track, index: number, shown: number, property: AnimatableProperty): Track {
  const behind = track.slice(index + 1);
  if (!isReadyMade(behind) || !isSameNumber(behind[0].value, shown)) return track;
  const change = changeOfAll(behind, behind[0].value, track[index].value, isAmount[property]);
  if (!change) return track;
  const changed = behind.map((key) => ({ ...key, value: storableValue(property, change(key.value)) }));
  return [...track.slice(0, index + 1), ...changed];
}
