import { type AnimationProject, type Layer, type LayerEffect, mapTracks } from '#animation/document';
import { generateId, isDeepEqual } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import { editableChoice } from './chosenLayers';

/**
 * The view after effects of one layer were changed, in which the equal effects of the layers that are chosen with it have changed, too: they came together,
 * and only those of one layer can be shown.
 */
export function withEqualEffects(
  { selectedLayerId, selectedLayerIds }: Pick<AnimationEditorState, 'selectedLayerId' | 'selectedLayerIds'>,
  before: AnimationProject,
  after: AnimationProject,
): AnimationProject {
  const chosen = editableChoice({ selectedLayerId, selectedLayerIds, view: before });
  const changes = chosen.flatMap(({ id, effects }) => {
    const layer = after.layers.find((each) => each.id === id);
    return effects && layer && layer.effects !== effects ? { id, from: effects, to: layer.effects ?? [] } : [];
  });
  if (chosen.length < 2 || changes.length !== 1) return after;
  const [{ id, from, to }] = changes;
  const others = new Set(chosen.map((layer) => layer.id));
  others.delete(id);
  const layers = after.layers.map((layer) =>
    layer.effects?.length && others.has(layer.id)
      ? { ...layer, effects: changedAlike(layer.effects, from, to) }
      : layer,
  );
  return { ...after, layers };
}

function changedAlike(
  effects: NonNullable<Layer['effects']>,
  from: readonly LayerEffect[],
  to: readonly LayerEffect[],
): readonly LayerEffect[] {
  const left = [...from];
  return effects.flatMap((effect) => {
    const place = left.findIndex((each) => isDeepEqual(withoutIds(each), withoutIds(effect)));
    if (place < 0) return effect;
    const [equal] = left.splice(place, 1);
    const changed = to.find(({ id }) => id === equal.id);
    if (changed === equal) return effect;
    return changed ? withIdsOf(effect, equal, changed) : [];
  });
}

function withoutIds(effect: LayerEffect): LayerEffect {
  return { ...effect, id: '', tracks: mapTracks(effect.tracks, (track) => track.map((key) => ({ ...key, id: '' }))) };
}

/** What an equal effect has become, for this one, whose keys stay the same ones. */
function withIdsOf(effect: LayerEffect, equal: LayerEffect, changed: LayerEffect): LayerEffect {
  const ids = new Map(
    Object.entries(equal.tracks).flatMap(([name, track]) => track.map((key, k) => [key.id, effect.tracks[name][k].id])),
  );
  const tracks = mapTracks(changed.tracks, (track) =>
    track.map((key) => ({ ...key, id: ids.get(key.id) ?? generateId() })),
  );
  return { ...changed, id: effect.id, tracks };
}
