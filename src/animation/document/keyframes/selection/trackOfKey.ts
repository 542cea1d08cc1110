import { withEffectTrack } from '../../effects/withEffectTrack';
import type { Layer } from '../../project/AnimationProject';
import type { Track } from '../Keyframe';
import { propertyValueAt } from '../layerPoseAt';
import { withTrack } from '../withTrack';
import type { AnyKeyRef } from './KeyRef';

/** The track in which the key lies, or lay. */
export function trackOfKey({ tracks, effects }: Layer, ref: AnyKeyRef): Track | undefined {
  if (ref.effectId === undefined) return tracks[ref.property];
  return effects?.find(({ id }) => id === ref.effectId)?.tracks[ref.parameter];
}

/** The layer with another track where the key lies. What loses its last key rests at the value that it showed at `time`. */
export function withTrackOfKey(layer: Layer, ref: AnyKeyRef, track: Track, time = 0): Layer {
  if (ref.effectId === undefined)
    return withTrack(layer, ref.property, track, propertyValueAt(layer, ref.property, time));
  const effects = layer.effects?.map((effect) =>
    effect.id === ref.effectId ? withEffectTrack(effect, ref.parameter, track, time) : effect,
  );
  return effects ? { ...layer, effects } : layer;
}
