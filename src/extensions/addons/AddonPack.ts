/*
 * Turns the text of an add-on pack into a checked `AddonPack` or throws. `readJson` limits the
 * size and parses, `checkedPack` checks the outer fields and the metadata, and then each list is
 * read item by item. Names and ids of shapes and effect presets are checked before their contents.
 * Results are built anew from named fields, and the contents of layers and effects are left to the
 * rules of animation documents.
 */
import {
  type Layer,
  type LayerEffect,
  layerFieldsFor,
  motionPresets,
  shapeGenerators,
  validateLayerEffects,
} from '#animation/document';
import { isNumberWithin, isRecord, readAt } from '#basics';
import { type FieldRules, isFilledText, isPluginId, wrongField } from '#extensions/plugins';
import { normalisedLayer } from './normalisedLayer';

/** Shapes and presets that somebody packed; it runs no code. */
export interface AddonPack {
  readonly schemaVersion: 1;
  readonly metadata: AddonMetadata;
  readonly shapes: readonly AddonShape[];
  readonly effectPresets: readonly AddonEffectPreset[];
  /** Ids of built-in motion presets. */
  readonly motionPresets: readonly string[];
}

export interface AddonMetadata {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly author: string;
  readonly version: string;
}

/** A shape of the library, or a whole layer with its animation. */
export type AddonShape =
  | {
      readonly id: string;
      readonly name: string;
      readonly shapeId: string;
      readonly layer?: never;
      readonly duration?: never;
    }
  | {
      readonly id: string;
      readonly name: string;
      readonly shapeId?: never;
      readonly layer: Layer;
      /** The length in seconds of the composition that it was made in. */
      readonly duration?: number;
    };

export interface AddonEffectPreset {
  readonly id: string;
  readonly name: string;
  readonly effects: readonly LayerEffect[];
}

/**
 * A packed layer with a field outside this list is refused, not stripped of it.
 */
const packedLayerFields: readonly string[] = layerFieldsFor('addon');

/**
 * In seconds. It limits a shape's `duration`, stands in for one that is not given, and serves
 * effect presets, which have no duration of their own.
 */
const longestDuration = 60;

/** Reads a pack's file, or says why it can't be one. The same pack always gives the very same text again. */
export function parseAddonPack(text: string): AddonPack {
  const { schemaVersion, metadata, shapes, effectPresets, motionPresets } = checkedPack(readJson(text));
  if (!shapes.length && !effectPresets.length && !motionPresets.length)
    throw new Error('Дополнение не содержит фигур или пресетов.');
  const { id, name, description, author, version } = metadata;
  // Fields are written in a fixed order, so the order in the file doesn't show in the result.
  return {
    schemaVersion,
    metadata: { id, name, description, author, version },
    shapes: withOwnIds(shapes, 'shapes').map(readShape),
    effectPresets: withOwnIds(effectPresets, 'effectPresets').map(readEffectPreset),
    motionPresets: readMotionPresets(motionPresets),
  };
}

/** Names the place in the pack, since some people write packs by hand. */
function refuse(...place: readonly (string | number)[]): never {
  // The place goes into `cause`, so the message stays the same for everyone. `refuse('shapes', 1,
  // 'id')` gives `shapes.1.id`, and empty parts are left out.
  throw new Error('Некорректный пакет .vuxplugin.json. Поддерживаются только фигуры и пресеты Frestovane.', {
    cause: place.filter((part) => part !== '').join('.'),
  });
}

/**
 * Counted in characters of the JSON without the white space between its parts.
 */
const largestPack = 1_000_000;

/** Bytes of a pack's file, which may be laid out over many lines. */
export const largestAddonFile = 4 * largestPack;

function readJson(text: string): unknown {
  const tooLarge = 'Дополнение больше 1 МБ.';
  // A first limit that spares parsing a huge text. Between one and four million characters the
  // layout may be to blame, so the content is measured below.
  if (text.length > largestAddonFile) throw new Error(tooLarge);
  let value: unknown;
  let content: string;
  try {
    value = JSON.parse(text);
    content = JSON.stringify(value); // fails where lists nest without end
  } catch {
    // A text above one million characters that can't be read is reported as too large, a shorter
    // one as unreadable.
    throw new Error(text.length > largestPack ? tooLarge : 'Не удалось прочитать JSON дополнения.');
  }
  if (content.length > largestPack) throw new Error(tooLarge);
  return value;
}

/**
 * At this stage only the lists' lengths are known to be right, so their elements stay `unknown`.
 */
interface PackRecord {
  schemaVersion: 1;
  metadata: AddonMetadata;
  shapes: readonly unknown[];
  effectPresets: readonly unknown[];
  motionPresets: readonly unknown[];
}

function checkedPack(value: unknown): PackRecord {
  const field = wrongField(value, packFields);
  if (field !== undefined) refuse(field);
  const pack = value as PackRecord; // the lists' elements are read next
  // The metadata can be looked into only now that the first check has found it to be a record.
  const about = wrongField(pack.metadata, metadataFields);
  return about === undefined ? pack : refuse('metadata', about);
}

const packFields: FieldRules = {
  schemaVersion: (value) => value === 1,
  metadata: isRecord,
  shapes: (value) => isList(value, 64),
  effectPresets: (value) => isList(value, 32),
  motionPresets: (value) => isList(value, 48),
};

const metadataFields: FieldRules = {
  id: isPluginId,
  name: (value) => isFilledText(value, 80),
  description: (value) => isFilledText(value, 600),
  author: (value) => isFilledText(value, 80),
  // Three numbers of one to three digits and an optional suffix: `1.2.3-beta.1` passes, `1.0`
  // doesn't.
  version: (value) => typeof value === 'string' && /^\d{1,3}\.\d{1,3}\.\d{1,3}(?:-[a-z\d.-]{1,30})?$/i.test(value),
};

const isList = (value: unknown, longest: number) => Array.isArray(value) && value.length <= longest;

function hasOnly(value: unknown, fields: readonly string[]): value is Record<string, unknown> {
  return isRecord(value) && Object.keys(value).every((field) => fields.includes(field));
}

const itemFields: FieldRules = { id: isPluginId, name: (value) => isFilledText(value, 80) };

type Item = Record<string, unknown> & { readonly id: string; readonly name: string };

/** The items of a list, each of which must have a name and an id of its own. */
function withOwnIds(items: readonly unknown[], list: string): readonly Item[] {
  // The set is new for each list, so a shape and an effect preset may share an id, but two shapes
  // may not.
  const ids = new Set<string>();
  return items.map((item, k) => {
    const named = item as Item; // its name and its id are looked at right away
    // Only the name and the id are judged here; other fields wait for the reader of that list. Of
    // two items with one id, the second is named as wrong.
    const field = wrongField(item, itemFields, Object(item)) ?? (ids.has(named.id) ? 'id' : undefined);
    if (field !== undefined) refuse(list, k, field);
    ids.add(named.id);
    return named;
  });
}

function readShape(item: Item, place: number): AddonShape {
  const { id, name, shapeId, layer, duration } = item;
  // Comparing with the ids in the list, rather than looking up a key in an object, keeps inherited
  // names such as `toString` from counting as shapes.
  const isKnown = shapeGenerators.some((shape) => shape.id === shapeId);
  const field = wrongField(item, {
    ...itemFields,
    // A shape has either a `shapeId` or a layer. Without a layer the id must be a known one, and
    // with a layer it must be absent.
    shapeId: () => (layer === undefined ? isKnown : shapeId === undefined),
    layer: () => layer === undefined || hasOnly(layer, packedLayerFields),
    duration: () => !layer || duration === undefined || isNumberWithin(duration, 0.1, longestDuration),
  });
  if (field !== undefined) refuse('shapes', place, field);
  if (layer === undefined) return { id, name, shapeId: shapeId as string };
  const seconds = duration as number | undefined;
  // Without a duration of its own, the layer is read as if its composition had the longest one
  // allowed, 60 seconds.
  const normalised = readAt(`shapes.${place}`, () =>
    normalisedLayer(layer as object, `plugin-${id}`, seconds ?? longestDuration),
  );
  return { id, name, layer: normalised, ...(seconds !== undefined && { duration: seconds }) };
}

function readEffectPreset(item: Item, place: number): AddonEffectPreset {
  const { id, name, effects } = item;
  const field = wrongField(item, { ...itemFields, effects: (value) => Array.isArray(value) && value.length > 0 });
  if (field !== undefined) refuse('effectPresets', place, field);
  const checked = readAt(`effectPresets.${place}`, () => validateLayerEffects(effects, longestDuration));
  return { id, name, effects: checked };
}

function readMotionPresets(ids: readonly unknown[]): readonly string[] {
  // `indexOf` finds the first occurrence, so a repeated id is wrong at its second place:
  // `['pulse', 'pulse']` gives 1. An empty list gives -1 and passes.
  const wrong = ids.findIndex((id, k) => ids.indexOf(id) !== k || !motionPresets.some((preset) => preset.id === id));
  return wrong < 0 ? (ids as readonly string[]) : refuse('motionPresets', wrong);
}
