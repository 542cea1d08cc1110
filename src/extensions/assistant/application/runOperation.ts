/*
 * Carries out the operations of a plan, one call each, on a shared `PlanWork`. The `op` picks a
 * row of `runs`, which looks up its layer or effect through `work` and puts a changed copy back;
 * layers and effects are not altered in place. What one operation leaves in `work` is what the
 * next one finds, so the order of the calls matters. Refs that the plan gives to new layers and
 * effects are registered there too. An operation that can't be done throws, and undoing what
 * earlier ones did to `work` is left to the caller.
 */
import {
  createEffect,
  createLayer,
  type Layer,
  layerKeys,
  listAllLayers,
  mergeClipboardProject,
  projectLimits,
  sameKeyTime,
  setInMotion,
  type Track,
  withCopiedLayers,
  withDuration,
  withLayerFields,
  withStillLayersLasting,
} from '#animation/document';
import { applyLookRecipe } from '#animation/timeline';
import { clamp } from '#basics';
import type { AiOperation, AiOperationOf } from '../plan/AiPlan';
import type { PlanWork } from './PlanWork';
import { mergeAiKeys } from './planKeys';

/** Does one operation of a plan, or says why it can't be done. */
export function runOperation(work: PlanWork, operation: AiOperation): void {
  // The cast is needed because TypeScript can't see that the row and the operation belong
  // together; both come from the same `op`.
  const run = runs[operation.op] as (work: PlanWork, operation: AiOperation) => void; // the row of this very operation
  run(work, operation);
}

const runs: { readonly [Op in AiOperation['op']]: (work: PlanWork, operation: AiOperationOf<Op>) => void } = {
  addLayer(work, { ref, kind, properties }) {
    const layer = withPlannedFields(work, createLayer(kind, work.composition), properties);
    // Later operations speak of the new layer by its `ref`, so it must be registered in the same
    // row that adds it.
    work.nameLayer(ref, layer);
    work.setLayers([...work.composition.layers, layer]);
  },

  updateLayer(work, { layerId, changes }) {
    const layer = work.layer(layerId);
    work.replaceLayer(layer, withPlannedFields(work, layer, changes));
  },

  removeLayer(work, { layerId }) {
    const removed = work.layer(layerId);
    work.setLayers(work.composition.layers.filter((layer) => layer !== removed));
  },

  duplicateLayer(work, { layerId, ref, changes = {} }) {
    const source = work.layer(layerId);
    // The list from before the copying is kept, because the copy is put into it further down.
    const { layers } = work.composition;
    if (layers.length >= projectLimits.layers) throw new Error('В проекте может быть не более 200 слоёв.');
    work.countNewKeys([source]);
    // The whole composition is taken over, not just the new layer: copying a group also creates a
    // composition for the inside of the copy.
    work.composition = withCopiedLayers(work.composition, [source], work);
    // The copy is read from the end of the list. It is unlocked below, so that the plan can go on
    // with it.
    const [copied] = work.composition.layers.slice(-1);
    const copy = withPlannedFields(work, { ...copied, locked: false }, changes);
    work.nameLayer(ref, copy);
    // Starting from the old list keeps the copy from appearing twice. With layers A and B, copying
    // A first gives A, B, A′, and this line makes it A, A′, B.
    work.setLayers(layers.toSpliced(layers.indexOf(source) + 1, 0, copy));
  },

  reorderLayer(work, { layerId, toIndex }) {
    const moved = work.layer(layerId);
    const others = work.composition.layers.filter((layer) => layer !== moved);
    // The index counts in the list without the moved layer, and is clamped to it. Of A, B, C,
    // moving A to 2 or to 9 gives B, C, A.
    work.setLayers(others.toSpliced(clamp(toIndex, 0, others.length), 0, moved));
  },

  setKeyframes(work, { layerId, property, keys, mode }) {
    const layer = work.layer(layerId);
    const track = mergeAiKeys(layer.tracks[property] ?? [], keys, mode, work.plannedDuration);
    work.replaceLayer(layer, { ...layer, tracks: withTrackOf(layer.tracks, property, track) });
  },

  removeKeyframes(work, { layerId, property }) {
    const layer = work.layer(layerId);
    // No property means all tracks of the layer. Those of its effects are stored in the effects
    // and stay.
    work.replaceLayer(layer, { ...layer, tracks: property ? withTrackOf(layer.tracks, property, []) : {} });
  },

  applyMotionPreset(work, { layerId, presetId, ...options }) {
    const layer = work.layer(layerId);
    const moving = setInMotion(layer, presetId, work.composition.duration, layer.inPoint, options);
    work.countNewKeys([moving], [layer]);
    work.replaceLayer(layer, moving);
  },

  applyMotionRecipe(work, { layerIds, recipeId, ...timing }) {
    // Turns refs of the plan into the ids that the composition uses. An id that `work.layer`
    // refuses stops the recipe before anything is set.
    const ids = layerIds.map((id) => work.layer(id).id);
    const { layers } = applyLookRecipe(work.composition, ids, recipeId, timing);
    work.countNewKeys(layers, work.composition.layers);
    work.setLayers(layers);
  },

  addEffect(work, { layerId, ref, type, params }) {
    const layer = work.layer(layerId);
    const created = createEffect(type);
    work.nameEffect(ref, created);
    // Parameters from the plan go over the defaults, so those it doesn't mention keep their
    // default value.
    work.setEffects(layer, [...(layer.effects ?? []), { ...created, params: { ...created.params, ...params } }]);
  },

  updateEffect(work, { layerId, effectId, params, enabled }) {
    const layer = work.layer(layerId);
    const effect = work.effect(layer, effectId);
    // `??` lets `false` through, so an effect can be switched off; only a missing `enabled` keeps
    // the present state.
    const changed = { ...effect, params: { ...effect.params, ...params }, enabled: enabled ?? effect.enabled };
    work.setEffects(layer, replaced(layer.effects, effect, changed));
  },

  removeEffect(work, { layerId, effectId }) {
    const layer = work.layer(layerId);
    const effect = work.effect(layer, effectId);
    work.setEffects(
      layer,
      (layer.effects ?? []).filter((each) => each !== effect),
    );
  },

  setEffectKeyframes(work, { layerId, effectId, parameter, keys, mode }) {
    const layer = work.layer(layerId);
    const effect = work.effect(layer, effectId);
    // The parameter is a plain string, and one like "constructor" would otherwise find something
    // inherited from the object's prototype instead of a track.
    const before = Object.hasOwn(effect.tracks, parameter) ? effect.tracks[parameter] : [];
    const track = mergeAiKeys(before, keys, mode, work.plannedDuration);
    const changed = { ...effect, tracks: withTrackOf(effect.tracks, parameter, track) };
    work.setEffects(layer, replaced(layer.effects, effect, changed));
  },

  setDocument(work, { changes }) {
    const before = work.composition;
    const { duration = before.duration, fps = before.fps } = changes;
    if (before.layers.some((layer) => layer.locked && outlasts(layer, duration)))
      throw new Error('Нельзя сократить длительность: заблокированный слой выходит за новую границу.');
    // Keys stay at the times that the plan knows.
    work.composition = { ...withDuration(before, { duration, fps }, work.project, 'stay as planned'), ...changes };
  },

  importAnimation(work, { attachmentId }) {
    const attachment = work.attachments.get(attachmentId);
    // An attachment can be imported once per plan; a second attempt fails just like an unknown id.
    if (!attachment || work.imported.has(attachmentId)) throw new Error('Вложение отсутствует или уже добавлено.');
    work.imported.add(attachmentId);
    work.countNewKeys(listAllLayers(attachment));
    const lasting = withStillLayersLasting(attachment, work.composition, false);
    work.composition = mergeClipboardProject(work.composition, lasting, work).view;
  },
};

/** The plan knows how long the composition will be. */
function withPlannedFields(work: PlanWork, layer: Layer, fields: Partial<Layer>): Layer {
  // The duration is the planned one, because a later `setDocument` may still lengthen the
  // composition. A layer that ends at 4 seconds is thus not cut to the present 3 if the plan goes
  // on to 6.
  return withLayerFields(layer, fields, { duration: work.plannedDuration });
}

/** Whether a layer that may not be changed would be cut. */
function outlasts(layer: Layer, duration: number): boolean {
  // The small tolerance keeps a rounding difference from counting as a cut.
  const end = duration + sameKeyTime;
  return layer.outPoint > end || layerKeys(layer).some(({ time }) => time > end);
}

/**
 * An empty track is taken out rather than stored, so a property without keys has no entry at all.
 */
function withTrackOf<Tracks extends Layer['tracks'] | Readonly<Record<string, Track>>>(
  tracks: Tracks,
  name: keyof Tracks & string,
  track: Track,
): Tracks {
  const { [name]: _, ...others } = tracks;
  return (track.length ? { ...tracks, [name]: track } : others) as Tracks; // the same names as before
}

/**
 * Compares by identity: `before` must be the very object in the list. With an equal but separate
 * object, nothing would be replaced.
 */
function replaced<Item>(list: readonly Item[] = [], before: Item, after: Item): readonly Item[] {
  return list.map((each) => (each === before ? after : each));
}
