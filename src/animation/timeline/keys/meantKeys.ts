import {
  type AnimatableProperty,
  type AnyKeyRef,
  type Keyframe,
  keyRefString,
  type Layer,
  uniqueKeyRefs,
} from '#animation/document';
import type { KeyframeMode } from '../panel/TimelineOwner';
import { shownProperties } from '../properties/shownProperties';
import { keyNear } from './keyNear';

/**
 * The keys that somebody means by these. Where X and Y of a position are keyed together, a key stands for both on its frame: they are
 * moved, eased, copied and deleted as one. The keys that were chosen stay the last.
 */
export function meantKeys(
  refs: readonly AnyKeyRef[],
  { layers, fps }: { layers: readonly Layer[]; fps: number },
  keyframeMode: KeyframeMode,
): readonly AnyKeyRef[] {
  if (keyframeMode !== 'alight') return refs;
  const layersById = new Map(layers.map((layer) => [layer.id, layer]));
  const others = refs.flatMap((ref) => {
    const layer = layersById.get(ref.layerId);
    const key = ref.property && layer?.tracks[ref.property]?.find(({ id }) => id === ref.id);
    if (!layer || !key) return [];
    return keysTogether(layer, ref.property, key, fps).map(({ property, key: { id } }) => ({ ...ref, property, id }));
  });
  const chosen = new Set(refs.map(keyRefString));
  return [...uniqueKeyRefs(others).filter((ref) => !chosen.has(keyRefString(ref))), ...refs];
}

/** The keys on the frame of this one that belong to it where X and Y are keyed together. */
export function keysTogether(
  { tracks }: Pick<Layer, 'tracks'>,
  property: AnimatableProperty,
  { time }: Pick<Keyframe, 'time'>,
  fps: number,
): { property: AnimatableProperty; key: Keyframe }[] {
  return shownProperties(property).flatMap((other) => {
    const key = other === property ? undefined : keyNear(tracks[other], time, fps);
    return key ? [{ property: other, key }] : [];
  });
}
