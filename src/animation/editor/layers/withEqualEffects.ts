import { type AnimationProject, keyMaker, type LayerEffect, mapTracks, newKeyId } from '#animation/document';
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

/** These effects after the same has happened to them as to their equals: those changed, went, changed places or got others behind them. */
function changedAlike(
  effects: readonly LayerEffect[],
  from: readonly LayerEffect[],
  to: readonly LayerEffect[],
): readonly LayerEffect[] {
  const left = [...from];
  const equals = new Map<LayerEffect, LayerEffect>();
  for (const effect of effects) {
    const place = left.findIndex((each) => isDeepEqual(withoutIds(each), withoutIds(effect)));
    if (place >= 0) equals.set(effect, left.splice(place, 1)[0]);
  }
  /** What stays of them in its new order, each with those that came behind it. */
  const staying: LayerEffect[][] = [];
  let isShared = false;
  for (const changed of to) {
    const [own, equal] = [...equals].find(([, { id }]) => id === changed.id) ?? [];
    const isNew = from.every(({ id }) => id !== changed.id);
    if (own && equal) staying.push([changed === equal ? own : withIdsOf(own, equal, changed)]);
    else if (isNew && isShared) staying.at(-1)?.push(withIdsOf({ id: generateId(), tracks: {} }, noKeys, changed));
    isShared = isNew ? isShared : !!own;
  }
  const stays = (equal: LayerEffect) => to.some(({ id }) => id === equal.id);
  return effects.flatMap((effect) => {
    const equal = equals.get(effect);
    if (!equal) return effect;
    return stays(equal) ? (staying.shift() ?? []) : [];
  });
}

const noKeys = { tracks: {} };

function withoutIds(effect: LayerEffect): LayerEffect {
  return { ...effect, id: '', tracks: mapTracks(effect.tracks, (track) => track.map((key) => ({ ...key, id: '' }))) };
}

/** What an equal effect has become, for this one, whose keys stay the same ones. */
function withIdsOf(
  effect: Pick<LayerEffect, 'id' | 'tracks'>,
  equal: Pick<LayerEffect, 'tracks'>,
  changed: LayerEffect,
): LayerEffect {
  const ids = new Map(
    Object.entries(equal.tracks).flatMap(([name, track]) => track.map((key, k) => [key.id, effect.tracks[name][k].id])),
  );
  const tracks = mapTracks(changed.tracks, (track) =>
    track.map((key) => ({ ...key, id: ids.get(key.id) ?? newKeyId(keyMaker(key)) })),
  );
  return { ...changed, id: effect.id, tracks };
}
