import { isDeepEqual } from '#basics';
import { laidOutText, typedText } from '../reading/text/laidOutText';
import { pickFields } from '../records/recordFields';
import type { NodeChange } from '../schema/FigRecords';
import type { Occurrence } from './Occurrence';

const geometryFields = [
  'fontSize',
  'lineHeight',
  'letterSpacing',
  'size',
  'transform',
  'fillGeometry',
  'strokeGeometry',
  'vectorData',
] as const;

/**
 * Takes over how the file's own program has laid out a layer of an instance. `hasOtherWords`: an instance around that one has given the text words for
 * which this doesn't hold.
 */
export function applyDerivedSymbolData(occurrence: Occurrence, derived: NodeChange, hasOtherWords: boolean): void {
  const derivedTextData = hasOtherWords ? undefined : laidOutText(derived);
  occurrence.properties = {
    ...occurrence.properties,
    ...pickFields(derived, geometryFields),
    ...(derivedTextData && { derivedTextData }),
  };
  if (derived.size && !hasOtherWords) occurrence.derivedSize = derived.size;
}

/** What the outline of a layer follows from. */
const outlineInputs = ['arcData', 'booleanOperation', 'count', 'starInnerScale'] as const;

/** A record without its outline, when the claimed fields give it another shape. Where a file has drawn that, it comes later. */
export function dropStaleOutline(target: NodeChange, claimed: NodeChange): NodeChange {
  const isSame = (field: (typeof outlineInputs)[number]) =>
    claimed[field] === undefined || isDeepEqual(claimed[field], target[field]);
  if (outlineInputs.every(isSame)) return target;
  const { fillGeometry: _fill, strokeGeometry: _stroke, ...rest } = target;
  return rest;
}

/** What the places of a text's letters follow from, besides the characters. */
// biome-ignore format: a list reads best in lines.
const textLayoutInputs = [
  'fontSize', 'fontName', 'fontVariations', 'letterSpacing', 'lineHeight', 'textCase',
  'textAlignHorizontal', 'textAlignVertical', 'textAutoResize', 'styleIdForText',
  'fontVariantCommonLigatures', 'fontVariantContextualLigatures',
] as const;

/** A record without its laid-out text, when the claimed fields change what that follows from and bring none themselves. */
export function dropStaleDerivedText(target: NodeChange, claimed: NodeChange): NodeChange {
  if (!laidOutText(target) || claimed.derivedTextData) return target;
  const isStale =
    textLayoutInputs.some((field) => claimed[field] !== undefined && !isDeepEqual(claimed[field], target[field])) ||
    Object.entries(claimed.textData ?? {}).some(
      ([field, value]) => !isDeepEqual(value, Reflect.get(target.textData ?? {}, field)),
    );
  if (!isStale) return target;
  const { derivedTextData: _layout, textData, ...rest } = target;
  return { ...rest, ...(textData && { textData: typedText(textData) }) };
}
