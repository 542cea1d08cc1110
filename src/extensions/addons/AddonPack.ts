import {
  animatableProperties,
  isNumberWithin,
  isRecord,
  type Layer,
  type LayerEffect,
  motionPresets,
  shapeGenerators,
  validateLayerEffects,
} from '#animation/document';
import { isFilledText, isPluginId } from '#extensions/plugins';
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
      /** Of the composition that it was made in, in seconds. */
      readonly duration?: number;
    };

export interface AddonEffectPreset {
  readonly id: string;
  readonly name: string;
  readonly effects: readonly LayerEffect[];
}

/** What a layer in a pack may have. It can't show compositions, which stay in the project that it comes from. */
const packedLayerFields = [
  ...animatableProperties,
  ...(['id', 'name', 'kind', 'visible', 'locked', 'fill', 'stroke', 'points', 'closed'] as const),
  ...(['sides', 'inPoint', 'outPoint', 'tracks', 'effects', 'image', 'svg', 'fillGradient', 'strokeGradient'] as const),
  ...(['strokeLinecap', 'strokeLinejoin', 'strokeMiterlimit', 'subpaths', 'fillRule', 'clips'] as const),
  'clipToRoundedBounds' as const,
] satisfies readonly (keyof Layer)[];

const longestDuration = 60;

/** Reads a pack's file, or says why it can't be one. The same pack always gives the very same text again. */
export function parseAddonPack(text: string): AddonPack {
  if (text.length > 1_000_000) throw new Error('Дополнение больше 1 МБ.');
  const { schemaVersion, metadata, shapes, effectPresets, motionPresets } = checkedPack(readJson(text));
  if (!shapes.length && !effectPresets.length && !motionPresets.length)
    throw new Error('Дополнение не содержит фигур или пресетов.');
  const { id, name, description, author, version } = metadata;
  return {
    schemaVersion,
    metadata: { id, name, description, author, version },
    shapes: withOwnIds(shapes).map(readShape),
    effectPresets: withOwnIds(effectPresets).map(readEffectPreset),
    motionPresets: readMotionPresets(motionPresets),
  };
}

function refuse(): never {
  throw new Error('Некорректный пакет .vuxplugin.json. Поддерживаются только фигуры и пресеты Frestovane.');
}

function readJson(text: string): unknown {
  try {
    const value: unknown = JSON.parse(text);
    JSON.stringify(value); // fails where lists nest without end
    return value;
  } catch {
    throw new Error('Не удалось прочитать JSON дополнения.');
  }
}

interface PackRecord {
  schemaVersion: 1;
  metadata: AddonMetadata;
  shapes: readonly unknown[];
  effectPresets: readonly unknown[];
  motionPresets: readonly unknown[];
}

function checkedPack(value: unknown): PackRecord {
  const isPack =
    hasOnly(value, ['schemaVersion', 'metadata', 'shapes', 'effectPresets', 'motionPresets']) &&
    value.schemaVersion === 1 &&
    isMetadata(value.metadata) &&
    isList(value.shapes, 64) &&
    isList(value.effectPresets, 32) &&
    isList(value.motionPresets, 48);
  return isPack ? (value as unknown as PackRecord) : refuse(); // the lists' elements are read next
}

function isMetadata(value: unknown): value is AddonMetadata {
  return (
    hasOnly(value, ['id', 'name', 'description', 'author', 'version']) &&
    isPluginId(value.id) &&
    isFilledText(value.name, 80) &&
    isFilledText(value.description, 600) &&
    isFilledText(value.author, 80) &&
    typeof value.version === 'string' &&
    /^\d{1,3}\.\d{1,3}\.\d{1,3}(?:-[a-z\d.-]{1,30})?$/i.test(value.version)
  );
}

const isList = (value: unknown, longest: number) => Array.isArray(value) && value.length <= longest;

function hasOnly(value: unknown, fields: readonly string[]): value is Record<string, unknown> {
  return isRecord(value) && Object.keys(value).every((field) => fields.includes(field));
}

type Item = Record<string, unknown> & { readonly id: string; readonly name: string };

/** The items of a list, each of which must have a name and an id of its own. */
function withOwnIds(items: readonly unknown[]): readonly Item[] {
  const ids = new Set<string>();
  return items.map((item) => {
    if (!isRecord(item) || !isPluginId(item.id) || !isFilledText(item.name, 80) || ids.has(item.id)) refuse();
    ids.add(item.id);
    return item as Item;
  });
}

function readShape(item: Item): AddonShape {
  const { id, name, shapeId, layer, duration } = item;
  if (!hasOnly(item, ['id', 'name', 'shapeId', 'layer', 'duration'])) refuse();
  if (layer === undefined)
    return shapeGenerators.some((shape) => shape.id === shapeId) ? { id, name, shapeId: shapeId as string } : refuse();
  const isLayer =
    shapeId === undefined &&
    hasOnly(layer, packedLayerFields) &&
    (duration === undefined || isNumberWithin(duration, 0.1, longestDuration));
  if (!isLayer) refuse();
  const seconds = duration as number | undefined;
  const normalised = normalisedLayer(layer, `plugin-${id}`, seconds ?? longestDuration);
  return { id, name, layer: normalised, ...(seconds !== undefined && { duration: seconds }) };
}

function readEffectPreset(item: Item): AddonEffectPreset {
  const { id, name, effects } = item;
  if (!hasOnly(item, ['id', 'name', 'effects'])) refuse();
  const checked = validateLayerEffects(effects, longestDuration);
  return checked.length ? { id, name, effects: checked } : refuse();
}

function readMotionPresets(ids: readonly unknown[]): readonly string[] {
  const areKnown =
    new Set(ids).size === ids.length && ids.every((id) => motionPresets.some((preset) => preset.id === id));
  return areKnown ? (ids as readonly string[]) : refuse();
}
