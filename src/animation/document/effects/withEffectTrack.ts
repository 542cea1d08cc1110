import type { Track } from '../keyframes/Keyframe';
import { isReadyMade } from '../keyframes/keyMaker';
import type { LayerEffect } from '../project/AnimationProject';
import { effectParamsAt } from './effectParamsAt';

/**
 * The effect with another track for a parameter. Without keys the track goes, and the parameter rests at the value that it had at `time`; without those of a
 * style or a transition, at what these left it.
 */
export function withEffectTrack(effect: LayerEffect, parameter: string, track: Track, time: number): LayerEffect {
  if (track.length) return { ...effect, tracks: { ...effect.tracks, [parameter]: track } };
  const { [parameter]: former, ...tracks } = effect.tracks;
  if (isReadyMade(former)) return { ...effect, tracks };
  return {
    ...effect,
    tracks,
    params: { ...effect.params, [parameter]: effectParamsAt(effect, time).params[parameter] },
  };
}
