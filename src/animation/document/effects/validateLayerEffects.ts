/*
 * Turns data of unknown shape into typed effects, or throws at the first broken rule, so a caller
 * never gets part of a list. Checks go from the outside in: the length of the list, the shape of
 * an effect, its catalogue entry, its parameters, then each track and its keys. The catalogue
 * entry supplies the ranges for stored values and keys alike, and what lies outside them is
 * refused, not clamped. Effect ids and the key count are tracked across the whole layer, key ids
 * and times within one track.
 */
import { generateId, hasOnlyFields, isIdentifier, isNumberWithin, isRecord } from '#basics';
import { layerLimits, projectLimits } from '../checks/projectLimits';
import { isValidBezier } from '../keyframes/easing';
import { easingNames, type Keyframe, type Track } from '../keyframes/Keyframe';
import { sortedByTime } from '../keyframes/keyframeValueAt';
import { keyMaker, newKeyId } from '../keyframes/keyMaker';
import type { LayerEffect } from '../project/AnimationProject';
import { effectFields, inFieldOrder, keyframeFields } from '../project/recordFields';
import type { EffectDefinition, EffectParameterDefinition, NumberParameterDefinition } from './EffectDefinition';
import { firstParameters } from './firstParameters';
import { getEffectDefinition } from './getEffectDefinition';
import { isEffectColor } from './isEffectColor';

/** A layer's stack holds no more effects than this, and no more are drawn. */
export const maxEffectsPerLayer = layerLimits.effects;

/**
 * Checks a layer's effects, whatever they come from, and returns them in the form in which they are stored: parameters as the catalogue lists them, keys by time.
 * `duration` is that of the composition that holds the layer, in seconds. With `fresh` every effect and key gets a new id.
 */
export function validateLayerEffects(effects: unknown, duration: number, fresh = false): LayerEffect[] {
  // The length comes first, so an overlong list is refused before any of its entries is looked at.
  if (!Array.isArray(effects) || effects.length > maxEffectsPerLayer)
    throw new Error(`На слое может быть не более ${maxEffectsPerLayer} эффектов.`);
  const ids = new Set<string>();
  // Counts over all effects of the layer: tracks that are each short enough can still be too many
  // together.
  let keyCount = 0;
  return effects.map((effect: unknown) => {
    // Ids are compared as they came in, so duplicates are refused even with `fresh`, where they
    // would be replaced anyway.
    if (!isEffectRecord(effect) || ids.has(effect.id)) throw new Error('Некорректные данные эффекта.');
    ids.add(effect.id);
    const { type, parameters } = getEffectDefinition(typeof effect.type === 'string' ? effect.type : '');
    const params = checkedParams(effect, type, parameters);
    const tracks: Record<string, Track> = {};
    for (const [key, track] of Object.entries(effect.tracks)) {
      const parameter = parameters.find((each) => each.key === key);
      // A colour can't carry keys, and a track for a name that the catalogue doesn't list finds no
      // parameter; both end here.
      if (parameter?.kind !== 'number' || !Array.isArray(track) || track.length > maxEffectKeysPerTrack)
        throw new Error('Некорректная дорожка эффекта.');
      // The track is counted before its keys are checked, so one that exceeds the total costs no
      // further work.
      keyCount += track.length;
      if (keyCount > projectLimits.keys) throw new Error('Слишком много ключей эффектов.');
      tracks[key] = checkedTrack(track, parameter, duration, fresh);
    }
    const id = fresh ? generateId() : effect.id;
    // The checked parts come after the spread and so replace the raw ones.
    return inFieldOrder({ ...effect, id, type, params, tracks }, effectFields);
  });
}

export const maxEffectKeysPerTrack = layerLimits.keysOfParameter;

interface EffectRecord {
  id: string;
  /**
   * Left unchecked by `isEffectRecord`, so that a wrong type gets the catalogue's message and not
   * the one for malformed data.
   */
  type?: unknown;
  enabled: boolean;
  params: Record<string, unknown>;
  tracks: Record<string, unknown>;
}

/**
 * Looks at the outer shape only. What `params` and `tracks` contain stays unknown until the
 * effect's type gives the rules for it.
 */
function isEffectRecord(value: unknown): value is EffectRecord {
  return (
    isRecord(value) &&
    hasOnlyFields(value, knownEffectFields) &&
    isIdentifier(value.id) &&
    typeof value.enabled === 'boolean' &&
    isRecord(value.params) &&
    isRecord(value.tracks)
  );
}

const knownEffectFields = new Set([...effectFields.required, ...effectFields.optional]);

function checkedParams(
  { params, tracks }: EffectRecord,
  type: string,
  parameters: EffectDefinition['parameters'],
): LayerEffect['params'] {
  const missingMessage = 'Неизвестный или пропущенный параметр эффекта.';
  if (!hasOnlyFields(params, new Set(parameters.map(({ key }) => key)))) throw new Error(missingMessage);
  const addedLater = parametersAddedLater[type] ?? [];
  // It is all or nothing: one later parameter with a value or a track shows that the effect isn't
  // that old. An 'echo-trail' with keys for `intensity` but no stored value therefore gets no
  // default here.
  const lacksLaterOnes = !addedLater.some((key) => key in params || key in tracks);
  // Walking the catalogue's list, not the stored record, gives the result its order; an empty list
  // drops a parameter from it.
  return Object.fromEntries(
    parameters.flatMap((parameter) => {
      const { key, defaultValue } = parameter;
      if (!(key in params)) {
        if (lacksLaterOnes && addedLater.includes(key)) return [[key, defaultValue]];
        // It stays absent, so that what was stored before keeps its text.
        if (!isFirstParameter(type, key)) return [];
        throw new Error(missingMessage);
      }
      // Present values are checked even when they are `undefined`, since the test above asks for
      // the name and not for the value.
      const value = params[key];
      if (!isParameterValue(value, parameter)) throw new Error('Параметр эффекта выходит за допустимые пределы.');
      return [[key, value]];
    }),
  );
}

function isFirstParameter(type: string, key: string): boolean {
  // The wider type allows a lookup by any string. A type whose stored effects may lack a parameter
  // needs a row here, because `includes` is called on it directly.
  const rows: Readonly<Record<string, readonly string[]>> = firstParameters;
  return rows[type].includes(key);
}

/** Very old effects may lack all of these; they then get the catalogue's values. */
const parametersAddedLater: Record<string, readonly string[]> = {
  'four-color-gradient': ['x1', 'y1', 'x2', 'y2', 'x3', 'y3', 'x4', 'y4'],
  'echo-trail': ['intensity'],
};

function isParameterValue(value: unknown, parameter: EffectParameterDefinition): value is number | string {
  if (parameter.kind === 'color') return isEffectColor(value);
  return isNumberWithin(value, parameter.min, parameter.max);
}

/**
 * Expects the caller to have checked the track's length. Both sets start empty for each track, so
 * two tracks may share key ids and times.
 */
function checkedTrack(track: unknown[], parameter: NumberParameterDefinition, duration: number, fresh: boolean): Track {
  const ids = new Set<string>();
  const times = new Set<number>();
  const keys = track.map((key) => {
    // Times must differ exactly; there is no tolerance as in `setEffectKeyframe`, so keys at 1 and
    // 1.0000005 both pass.
    if (!isKeyframe(key, parameter, duration) || ids.has(key.id) || times.has(key.time))
      throw new Error('Некорректный ключ эффекта.');
    ids.add(key.id);
    times.add(key.time);
    // A new id is made with the old key's maker, so a copied key doesn't lose it.
    return inFieldOrder({ ...key, id: fresh ? newKeyId(keyMaker(key)) : key.id }, keyframeFields);
  });
  // Keys may arrive in any order, so sorting replaces a check of it.
  return sortedByTime(keys);
}

/**
 * The time must lie between 0 and the composition's duration, the value within the parameter's own
 * range. A bezier may be absent, but one that is given must be valid.
 */
function isKeyframe(value: unknown, { min, max }: NumberParameterDefinition, duration: number): value is Keyframe {
  return (
    isRecord(value) &&
    hasOnlyFields(value, knownKeyFields) &&
    isIdentifier(value.id) &&
    isNumberWithin(value.time, 0, duration) &&
    isNumberWithin(value.value, min, max) &&
    easings.has(value.easing) &&
    (value.bezier === undefined || isValidBezier(value.bezier))
  );
}

const knownKeyFields = new Set([...keyframeFields.required, ...keyframeFields.optional]);
/**
 * Typed as unknown so that an unchecked easing can be looked up without a cast.
 */
const easings = new Set<unknown>(easingNames);
