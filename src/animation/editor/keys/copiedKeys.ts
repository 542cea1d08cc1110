/*
 * Looks up chosen keys in the view and packs them for the clipboard, or gives undefined if none is
 * found. Keys of properties can be copied together, while the key of an effect goes alone through
 * its own function. With `isCut`, both pass over locked layers.
 */
import type { AnyKeyRef } from '#animation/document';
import { meantKeys } from '#animation/timeline';
import type { AnimationEditorState, CopiedEffectKey, CopiedKey, CopiedKeys } from '../AnimationEditorState';

/** What somebody copies who has chosen these keys. A cut leaves those of locked layers out. */
export function copiedKeys(
  { view, keyframeMode }: Pick<AnimationEditorState, 'view' | 'keyframeMode'>,
  refs: readonly AnyKeyRef[],
  isCut = false,
): CopiedKeys | undefined {
  const layers = new Map(view.layers.map((layer) => [layer.id, layer]));
  const byLayer = new Map<string, CopiedKey[]>();
  let last: { layerId: string; copied: CopiedKey } | undefined;
  for (const { layerId, property, id } of meantKeys(refs, view, keyframeMode)) {
    const layer = layers.get(layerId);
    const key = property && layer?.tracks[property]?.find((other) => other.id === id);
    // Refs without a property, and those whose layer or key is no longer in the view, are passed
    // over without an error.
    if (!key || (isCut && layer?.locked)) continue;
    last = { layerId, copied: { property, key } };
    byLayer.set(layerId, [...(byLayer.get(layerId) ?? []), last.copied]);
  }
  if (!last) return undefined;
  const keys = byLayer.get(last.layerId) ?? [];
  const ofLayers = [...byLayer].map(([layerId, own]) => ({ layerId, keys: own }));
  // The last key found is always at the top, with more added only where there is more. Keys A and
  // B of one layer and then C of another give C on top, no `keys`, as its layer has just one, and
  // `ofLayers` with both layers.
  return { ...last.copied, ...(keys.length > 1 && { keys }), ...(ofLayers.length > 1 && { ofLayers }) };
}

/** The same for the key of an effect, which is copied alone; nothing for other keys. */
export function copiedEffectKey(
  { view }: Pick<AnimationEditorState, 'view'>,
  ref: AnyKeyRef | undefined,
  isCut = false,
): CopiedEffectKey | undefined {
  if (ref?.effectId === undefined) return undefined;
  const { effectId, parameter } = ref;
  const layer = view.layers.find(({ id }) => id === ref.layerId);
  const effect = layer?.effects?.find(({ id }) => id === effectId);
  const key = effect?.tracks[parameter]?.find(({ id }) => id === ref.id);
  return effect && key && !(isCut && layer?.locked) ? { effect: effect.type, effectId, parameter, key } : undefined;
}
