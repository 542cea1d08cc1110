import type { Track } from '../keyframes/Keyframe';
import type { LayerEffect } from '../project/AnimationProject';
import { effectParamsAt } from './effectParamsAt';

/** The effect with another track for a parameter; without keys the track goes and the parameter rests at the value that it had at `time`. */
export function withEffectTrack(effect: LayerEffect, parameter: string, track: Track, time: number): LayerEffect {
  if (track.length) return { ...effect, tracks: { ...effect.tracks, [parameter]: track } };
  const { [parameter]: _, ...tracks } = effect.tracks;
  return {
    ...effect,
    tracks,
    params: { ...effect.params, [parameter]: effectParamsAt(effect, time).params[parameter] },
  };
}
