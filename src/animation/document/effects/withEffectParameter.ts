import type { LayerEffect } from '../project/AnimationProject';

/** The effect with one parameter's value and keys taken from another one of its type. */
export function withEffectParameter(effect: LayerEffect, parameter: string, source: LayerEffect): LayerEffect {
  const value = source.params[parameter];
  const track = source.tracks[parameter];
  if (effect.params[parameter] === value && effect.tracks[parameter] === track) return effect;
  const { [parameter]: _value, ...params } = effect.params;
  const { [parameter]: _track, ...tracks } = effect.tracks;
  return {
    ...effect,
    params: value === undefined ? params : { ...effect.params, [parameter]: value },
    tracks: track ? { ...effect.tracks, [parameter]: track } : tracks,
  };
}
