/*
 * Writes what parts of a text have for a style of their own: a number for each character, and a
 * record for each different style. Runs are first gathered into numbered styles, and a style then
 * becomes a record with what the run sets, so that the rest follows the node. Links, shared styles
 * and variables are looked up through the write context on the way. The helpers for lengths also
 * serve the fields of whole texts.
 */
import { type CharacterStyle, type DesignNode, NodeMetadataKeys, writeEngineMetadata } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { absentNodeGuid, nodeGuidForWrite } from '../identity/nodeGuids';
import { styleReferenceOrNone } from '../identity/styleReferences';
import { fillToKiwiPaint } from '../look/figPaints';
import { pluginDataToFig } from '../source/pluginDataToFig';
import { textRunBindingEntries } from '../variables/bindingRecords';
import { applyFontFeatures, figFontName, variationToFig, wholeFamilyName } from './fontFields';

/** The styles of a text's runs, each once, and the number of each character's: 0 for those that follow the node. */
export interface RunStyles {
  /** The first has the number 1. */
  readonly styles: readonly CharacterStyle[];
  /**
   * As long as the text in UTF-16 units, so an emoji made of two units has two numbers.
   */
  readonly ids: readonly number[];
}

export function collectRunStyles({ text, styleRuns }: Pick<DesignNode, 'text' | 'styleRuns'>): RunStyles {
  const numbers = new Map<string, number>();
  const styles: CharacterStyle[] = [];
  const ids = Array<number>(text.length).fill(0);
  for (const { start, length, style } of styleRuns) {
    // Styles are the same if their JSON is, which includes the order of their fields; the same
    // fields in another order get an entry of their own.
    const key = JSON.stringify(style);
    // push returns the new length, which is the number counted from 1: runs with styles A, B, A
    // get 1, 2, 1.
    const number = numbers.get(key) ?? styles.push(style);
    numbers.set(key, number);
    // In a text of five characters, a first run with start 1 and length 2 gives 0, 1, 1, 0, 0.
    // Where runs overlap, the later one wins.
    ids.fill(number, start, start + length);
  }
  return { styles, ids };
}

export const pixels = (value: number): Fig.Number => ({ value, units: 'PIXELS' });

/** null is automatic. */
export function figLength(length: number | null): Fig.Number {
  return length === null ? { value: 100, units: 'PERCENT' } : pixels(length);
}

/** A run's style as an entry of its text's table. */
export function runStyleEntry(
  context: FigWriteContext,
  styleID: number,
  style: CharacterStyle,
  node: DesignNode,
): Fig.NodeChange {
  const { fontSize, fontVariations, fontFeatures, letterSpacing, lineHeight, textCase, fills, textLanguage } = style;
  // A run that sets only its weight or italic is still written with a family, the node's, so the
  // whole name of that family has to be kept here too.
  const family = wholeFamilyName(hasFont(style) ? (style.fontFamily ?? node.fontFamily) : undefined);
  const language = writeEngineMetadata([], NodeMetadataKeys.textLanguage, textLanguage ?? null);
  // Builds on the list with the language, since both entries go into the one pluginData field.
  const entries = writeEngineMetadata(language, NodeMetadataKeys.fontFamily, family);
  // Numbers are compared with undefined because 0 and null say something: a lineHeight of null is
  // written as 100 percent, and a letterSpacing of 0 as 0 pixels.
  return {
    styleID,
    ...(hasFont(style) && { fontName: figFontName({ ...node, ...style }) }),
    ...(fontSize !== undefined && { fontSize }),
    ...(fontVariations && { fontVariations: fontVariations.map(variationToFig) }),
    ...applyFontFeatures(fontFeatures ?? []),
    ...(letterSpacing !== undefined && { letterSpacing: pixels(letterSpacing) }),
    ...(lineHeight !== undefined && { lineHeight: figLength(lineHeight) }),
    ...runDecoration(style),
    ...(textCase && { textCase }),
    ...(fills && { fillPaints: fills.map(fillToKiwiPaint) }),
    ...(entries.length > 0 && { pluginData: pluginDataToFig(entries) }),
    ...runReferences(context, style),
  };
}

/**
 * One of the three is enough, as a font name holds family and style together; the node supplies
 * the others.
 */
function hasFont({ fontFamily, fontWeight, italic }: CharacterStyle): boolean {
  return fontFamily !== undefined || fontWeight !== undefined || italic !== undefined;
}

function runDecoration(style: CharacterStyle): Fig.NodeChange {
  const { textDecoration, textDecorationStyle, textDecorationThickness, textUnderlineOffset } = style;
  const { textDecorationSkipInk, textDecorationFills } = style;
  // NONE and SOLID are written here, unlike for a whole text, so that a run can undo the
  // decoration of its node.
  return {
    ...(textDecoration && { textDecoration }),
    ...(textDecorationStyle && { textDecorationStyle }),
    ...(textDecorationThickness !== undefined && { textDecorationThickness: figLength(textDecorationThickness) }),
    ...(textUnderlineOffset !== undefined && { textUnderlineOffset: figLength(textUnderlineOffset) }),
    ...(textDecorationSkipInk !== undefined && { textDecorationSkipInk }),
    ...(textDecorationFills && { textDecorationFillPaints: textDecorationFills.map(fillToKiwiPaint) }),
  };
}

function runReferences(context: FigWriteContext, style: CharacterStyle): Fig.NodeChange {
  const { hyperlink, textStyleId, fillStyleId, boundVariables } = style;
  const entries = textRunBindingEntries(context, boundVariables);
  return {
    ...(hyperlink && { hyperlink: figHyperlink(context, hyperlink) }),
    ...(textStyleId !== undefined && { styleIdForText: styleReferenceOrNone(context, textStyleId) }),
    ...(fillStyleId !== undefined && { styleIdForFill: styleReferenceOrNone(context, fillStyleId) }),
    ...(entries.length > 0 && { parameterConsumptionMap: { entries: [...entries] } }),
  };
}

function figHyperlink(
  context: FigWriteContext,
  { type, value }: NonNullable<CharacterStyle['hyperlink']>,
): Fig.Hyperlink {
  if (type === 'URL') return { url: value };
  // The layer's own guid comes first, then the one for an absent node. If there is neither, the
  // link stays as an empty record.
  const guid = nodeGuidForWrite(context, value) ?? absentNodeGuid(value);
  return guid ? { guid } : {};
}
