import type { KeyRef, Layer } from '#animation/document';
import type { KeyframeMode } from '../panel/TimelineOwner';
import { shownProperties } from '../properties/shownProperties';
import { keyNear } from './keyNear';

/**
 * The keys that somebody means by these. Where X and Y of a position are keyed together, a single key stands for both on its frame: they are
 * moved, eased, copied and deleted as one. The key that was chosen last stays the last.
 */
export function meantKeys(
  refs: readonly KeyRef[],
  { layers, fps }: { layers: readonly Layer[]; fps: number },
  keyframeMode: KeyframeMode,
): readonly KeyRef[] {
  const [ref] = refs;
  if (refs.length !== 1 || keyframeMode !== 'alight') return refs;
  const tracks = layers.find(({ id }) => id === ref.layerId)?.tracks;
  const key = tracks?.[ref.property]?.find(({ id }) => id === ref.id);
  if (!key) return refs;
  const others = shownProperties(ref.property).flatMap((property) => {
    const other = property === ref.property ? undefined : keyNear(tracks?.[property], key.time, fps);
    return other ? [{ ...ref, property, id: other.id }] : [];
  });
  return [...others, ref];
}
