import {
  type AnimationProject,
  type AnyKeyRef,
  animatableProperties,
  type EasingName,
  frameIndexAt,
  isKeyOnFrame,
  type KeyBezier,
  type Keyframe,
  keyRefString,
  type Layer,
  resolveKeyRefs,
  setSelectedEasing,
  sortedByTime,
} from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';
import { chosenLayers } from '../layers/chosenLayers';

/**
 * The keys that an easing without named keys is for: the selected ones, else those of the chosen layer at the playhead, else all of its keys. Of several
 * layers all are meant, as some may have a key there and others not.
 */
export function easeTargets(state: AnimationEditorState): readonly AnyKeyRef[] {
  const { selectedKeys, view, time } = state;
  if (selectedKeys.length) return selectedKeys;
  const chosen = chosenLayers(state);
  const keys = chosen.flatMap(keysOf);
  const here = chosen.length === 1 ? keys.filter(({ key }) => isKeyOnFrame(key, time, view.fps)) : [];
  return (here.length ? here : keys).map(({ ref }) => ref);
}

/**
 * The project with an easing given to `refs`. A key's easing shapes the way to the next one. Where only last keys of a layer were chosen at a
 * moment, it is the way that leads to them that gets eased, and arriving gently is there what leaving gently is elsewhere.
 */
export function withEasedKeys(
  view: AnimationProject,
  refs: readonly AnyKeyRef[],
  easing: EasingName,
  bezier?: KeyBezier,
): AnimationProject {
  const arrivals = easing === 'hold' ? [] : keysBeforeEnds(view, refs);
  const ends = new Set(arrivals.map(({ end }) => keyRefString(end)));
  const departures = refs.filter((ref) => !ends.has(keyRefString(ref)));
  const eased = departures.length ? setSelectedEasing(view, departures, easing, bezier) : view;
  // The key before an end that was chosen, too, has its easing already.
  const departed = new Set(departures.map(keyRefString));
  const befores = arrivals.map(({ before }) => before).filter((ref) => !departed.has(keyRefString(ref)));
  return befores.length ? setSelectedEasing(eased, befores, arrivingEasing[easing] ?? easing, bezier) : eased;
}

/** The keys among `refs` that are the last of their tracks, with the key before each, unless another chosen key of the same layer and frame goes on. */
export function keysBeforeEnds(
  view: AnimationProject,
  refs: readonly AnyKeyRef[],
): { end: AnyKeyRef; before: AnyKeyRef }[] {
  const chosen = resolveKeyRefs(view, refs).map(({ layer, key, ref, ...found }) => {
    const track = sortedByTime(found.track);
    const moment = `${layer.id} ${frameIndexAt(key.time, view.fps)}`;
    return { end: ref, moment, goesOn: key !== track.at(-1), before: track.at(-2) };
  });
  const leftMoments = new Set(chosen.filter(({ goesOn }) => goesOn).map(({ moment }) => moment));
  return chosen.flatMap(({ end, moment, before }) =>
    before && !leftMoments.has(moment) ? [{ end, before: { ...end, id: before.id } }] : [],
  );
}

const arrivingEasing: Partial<Record<EasingName, EasingName>> = { 'ease-in': 'ease-out', 'ease-out': 'ease-in' };

function keysOf(layer: Layer): { key: Keyframe; ref: AnyKeyRef }[] {
  return animatableProperties.flatMap((property) =>
    (layer.tracks[property] ?? []).map((key) => ({ key, ref: { layerId: layer.id, property, id: key.id } })),
  );
}
