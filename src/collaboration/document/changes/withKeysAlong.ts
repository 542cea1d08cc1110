/*
 * Gives new values to keys that a ready motion added on one side, where the other side has changed
 * the value they were made around. The three versions become collaboration documents and are
 * walked twice, with the two sides trading the roles of the one that keyed and the one that moved.
 * For a layer or an effect that both sides changed, the properties are compared one by one, and a
 * key that has to follow yields a change from its old to its new value. The joined project comes
 * in only at the end, when the collected changes are applied to it.
 */
import {
  type AnimationProject,
  animatableProperties,
  changeOfAll,
  changeOfParameter,
  getEffectDefinition,
  isAmount,
  keyMaker,
  restParameter,
  restValue,
  storableValue,
} from '#animation/document';
import { isSameNumber } from '#basics';
import type { CollaborationDocument } from '../CollaborationDocument';
import type { KeyedEffect, KeyedKey, KeyedLayer, KeyedTrack } from '../keyed/KeyedLayer';
import { toCollaborationDocument } from '../toCollaborationDocument';
import { applyChanges, readPath } from './applyChanges';
import type { CollaborationChange } from './CollaborationChange';

/**
 * What two versions of a project have become together. Where one has moved, turned or faded something that the other one has set in motion meanwhile, the ready
 * motion goes along, as it does with its layer: the new value alone would lie hidden below it. Keys that somebody has set by hand stay as they were said.
 */
export function withKeysAlong(
  joined: AnimationProject,
  ...versions: readonly [from: AnimationProject, own: AnimationProject, other: AnimationProject]
): AnimationProject {
  const [from, own, other] = versions.map(toCollaborationDocument);
  return applyChanges(joined, [...keysAlong([from, own, other]), ...keysAlong([from, other, own])]);
}

/**
 * The order carries meaning: `keyed` is the side whose new keys are adapted, `moved` the side
 * whose new value they follow.
 */
type Versions<Part> = readonly [from: Part, keyed: Part, moved: Part];

function keysAlong(documents: Versions<CollaborationDocument>): readonly CollaborationChange[] {
  // Walks the keyed side, since only keys that lie there can need a new value.
  return Object.entries(documents[1].compositions).flatMap(([home, { layers }]) =>
    Object.values(layers).flatMap(({ id, effects }) => {
      const path = ['compositions', home, 'layers', id];
      const ofEffects = Object.keys(effects).map((effect) => effectKeysAlong(documents, [...path, 'effects', effect]));
      return [...layerKeysAlong(documents, path), ...ofEffects.flat()];
    }),
  );
}

function layerKeysAlong(documents: Versions<CollaborationDocument>, path: readonly string[]) {
  const versions = changedAt<KeyedLayer>(documents, path);
  if (!versions) return [];
  return animatableProperties.flatMap((property) =>
    trackAlong(
      [...path, 'tracks', property],
      versions.map((layer) => ({ value: restValue(layer, property), keys: layer.tracks[property] })),
      (keys, shown, value) => {
        const change = changeOfAll(keys, shown, value, isAmount[property]);
        return change && ((before) => storableValue(property, change(before)));
      },
    ),
  );
}

function effectKeysAlong(documents: Versions<CollaborationDocument>, path: readonly string[]) {
  const versions = changedAt<KeyedEffect>(documents, path);
  if (!versions) return [];
  return getEffectDefinition(versions[0].type).parameters.flatMap((parameter) =>
    parameter.kind === 'number'
      ? trackAlong(
          [...path, 'tracks', parameter.key],
          versions.map((effect) => ({
            value: Number(restParameter(effect, parameter)),
            keys: effect.tracks[parameter.key],
          })),
          (...values) => changeOfParameter(parameter, ...values),
        )
      : [],
  );
}

/** The versions of a layer or an effect, if both sides have changed it. */
function changedAt<Part>(documents: Versions<CollaborationDocument>, path: readonly string[]) {
  const [from, ...sides] = documents.map((document) => readPath(document, path).value as Part | undefined);
  // Compared by reference, so an equal copy still passes here and is sorted out by the values in
  // trackAlong. What one side added has no `from` and yields nothing.
  return from && sides.every((side) => side && side !== from) ? ([from, ...sides] as readonly Part[]) : undefined;
}

/** A property in one version: its value without keys, and these. */
interface Animated {
  readonly value: number;
  readonly keys: KeyedTrack | undefined;
}

type ChangeOfAll = (keys: readonly KeyedKey[], shown: number, value: number) => ((value: number) => number) | undefined;

function trackAlong(
  path: readonly string[],
  [from, keyed, moved]: readonly Animated[],
  changeOf: ChangeOfAll,
): readonly CollaborationChange[] {
  // Goes on only if the moved side alone changed the value: 100 in `from`, 100 in `keyed` and 150
  // in `moved` pass, but 120 in `keyed` ends it.
  if (moved.value === from.value || keyed.value !== from.value) return [];
  const keys = Object.values(keyed.keys ?? {});
  const change = changeOf(keys, from.value, moved.value);
  // Keys that `from` already had must have gone through the same change on the moved side: if the
  // change turns 100 into 150, a key at 100 has to stand at 150 there. One deleted there counts as
  // NaN and fails. Without earlier keys the test holds by itself.
  const isWhole = Object.values(from.keys ?? {}).every(({ id, value }) =>
    isSameNumber(moved.keys?.[id]?.value ?? Number.NaN, change?.(value) ?? Number.NaN),
  );
  if (!change || !isWhole) return [];
  const isNew = ({ id }: KeyedKey) => [from, moved].every((version) => !Object.hasOwn(version.keys ?? {}, id));
  return keys.flatMap((key) => {
    const after = { ...key, value: change(key.value) };
    if (!keyMaker(key) || !isNew(key) || after.value === key.value) return [];
    return [{ path: [...path, key.id], beforeExists: true, before: key, afterExists: true, after }];
  });
}
