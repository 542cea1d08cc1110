/*
 * Turns the style number of each character and the table of overrides into runs of start, length
 * and style. Each entry of the table is first reduced to what it says otherwise than the text, and
 * `runsOf` then joins neighbours with equal numbers. A link on the whole text is laid under the
 * styles before that, which also gives the number 0 a style. Percentages in an entry need the font
 * size of the text when the entry has none, so the whole record is handed down.
 */
import {
  type CharacterStyle,
  type Hyperlink,
  NodeMetadataKeys,
  type StyleRun,
  type TextCase,
  type TextDecoration,
} from '#design/scene';
import { guidToString, isNullGuid } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { convertFigPaints } from '../readPaints';
import { readRecordMetadata } from '../readRecordMetadata';
import { readStyleId } from '../readStyleId';
import { readRunBindings } from '../variableBindings';
import { readFontName, readFontVariations, readOpenTypeFeatures } from './readFontSettings';
import { readDecorationLength, readLetterSpacing, readLineHeight } from './textUnits';

/** Neighbouring characters with the same style become one run; a link of the whole text belongs to each of them. */
export function convertStyleRuns(record: Fig.NodeChange): readonly StyleRun[] {
  const { characters = '', characterStyleIDs = [], styleOverrideTable = [] } = record.textData ?? {};
  const styles = new Map<number, CharacterStyle>();
  for (const entry of styleOverrideTable) {
    const style = entry.styleID ? convertRunStyle(entry, record) : {};
    // An entry that says nothing usable gets no place in the map, so its characters make no run.
    // This count relies on `convertRunStyle` leaving out keys instead of setting them to
    // undefined.
    if (entry.styleID && Object.keys(style).length) styles.set(entry.styleID, style);
  }
  const hyperlink = readHyperlink(record.hyperlink);
  if (!hyperlink) return runsOf(characterStyleIDs, styles);

  // The spread comes last, so a run's own link wins over that of the text. Setting keys that the
  // map already has is fine while it is being walked.
  for (const [id, style] of styles) styles.set(id, { hyperlink, ...style });
  styles.set(0, { hyperlink });
  // The numbers can stop before the characters do, and the rest must still carry the link: seven
  // characters with six numbers get a 0 for the last. `split('')` counts UTF-16 units, as the
  // indices of the runs do; spreading the string would count code points.
  return runsOf(
    Array.from(characters.split(''), (_, k) => characterStyleIDs[k] ?? 0),
    styles,
  );
}

/**
 * For [0, 0, 1, 1, 1, 2] with styles for 1 and 2 this gives start 2, length 3 and start 5, length
 * 1; the zeros have no style and leave a gap. An empty list gives no runs.
 */
function runsOf(ids: readonly number[], styles: ReadonlyMap<number, CharacterStyle>): readonly StyleRun[] {
  const runs: StyleRun[] = [];
  let start = 0;
  for (let end = 1; end <= ids.length; end++) {
    // `end` goes one past the last index, where the second condition fails and the last run is
    // closed.
    if (ids[end] === ids[start] && end < ids.length) continue;
    const style = styles.get(ids[start]);
    if (style) runs.push({ start, length: end - start, style });
    start = end;
  }
  return runs;
}

/** Only what the entry itself says. `node` is the text that it belongs to. */
function convertRunStyle(entry: Fig.NodeChange, node: Fig.NodeChange): CharacterStyle {
  const { fontName, fontSize, letterSpacing, lineHeight, fillPaints, textCase } = entry;
  // With 150 PERCENT as line height and no size of its own, a run in a text of size 20 gets 30
  // pixels. If neither has a size, the readers fall back to their default.
  const size = fontSize ?? node.fontSize;
  const fontVariations = readFontVariations(entry);
  const fontFeatures = readOpenTypeFeatures(entry);
  const hyperlink = readHyperlink(entry.hyperlink);
  const boundVariables = readRunBindings(entry);
  const textLanguage = readRecordMetadata(entry, NodeMetadataKeys.textLanguage);
  return {
    ...(fontName && ownFont(entry, node)),
    ...(fontSize !== undefined && { fontSize }),
    ...(fontVariations.length > 0 && { fontVariations }),
    ...(fontFeatures.length > 0 && { fontFeatures }),
    ...(letterSpacing && { letterSpacing: readLetterSpacing(letterSpacing, size) }),
    ...(lineHeight && { lineHeight: readLineHeight(lineHeight, size) }),
    ...readRunDecoration(entry),
    ...(fillPaints?.length && { fills: convertFigPaints(fillPaints) }),
    ...(isRunCase(textCase) && { textCase }),
    ...(hyperlink && { hyperlink }),
    ...(textLanguage && { textLanguage }),
    ...readRunStyleIds(entry, node),
    ...(Object.keys(boundVariables).length > 0 && { boundVariables }),
  };
}

/** Files name a font with its weight and slant, also for letters that have only one of them otherwise than the text. */
function ownFont(entry: Fig.NodeChange, node: Fig.NodeChange): CharacterStyle {
  // A bold word in a regular text of the same family yields only `fontWeight`. Without a font on
  // the text there is nothing to compare with, and all three fields are given.
  const own = readFontName(entry);
  if (!node.fontName) return own;
  const { fontFamily, fontWeight, italic } = readFontName(node);
  return {
    ...(own.fontFamily !== fontFamily && { fontFamily: own.fontFamily }),
    ...(own.fontWeight !== fontWeight && { fontWeight: own.fontWeight }),
    ...(own.italic !== italic && { italic: own.italic }),
  };
}

export function readTextDecoration(decoration: string | undefined): TextDecoration {
  // Any other value, also an absent one, counts as no decoration.
  return decoration === 'UNDERLINE' || decoration === 'STRIKETHROUGH' ? decoration : 'NONE';
}

/**
 * The word NONE is truthy, so a run can take off the line that its text has.
 * `textDecorationSkipInk` is compared with undefined because false is a setting, too.
 */
function readRunDecoration(entry: Fig.NodeChange): CharacterStyle {
  const { textDecoration, textDecorationStyle, textDecorationThickness, textDecorationSkipInk } = entry;
  const { textUnderlineOffset, textDecorationFillPaints } = entry;
  return {
    ...(textDecoration && { textDecoration: readTextDecoration(textDecoration) }),
    ...(textDecorationStyle && { textDecorationStyle }),
    ...(textDecorationThickness && { textDecorationThickness: readDecorationLength(textDecorationThickness) }),
    ...(textDecorationSkipInk !== undefined && { textDecorationSkipInk }),
    ...(textUnderlineOffset && { textUnderlineOffset: readDecorationLength(textUnderlineOffset) }),
    ...(textDecorationFillPaints?.length && { textDecorationFills: convertFigPaints(textDecorationFillPaints) }),
  };
}

/** Small capitals are a setting of whole texts. */
function isRunCase(textCase: string | undefined): textCase is TextCase {
  return textCase !== undefined && ['ORIGINAL', 'UPPER', 'LOWER', 'TITLE'].includes(textCase);
}

/** null where the run has left the node's style. */
function readRunStyleIds(entry: Fig.NodeChange, node: Fig.NodeChange): CharacterStyle {
  // An id equal to that of the text is left out, and so is one that the entry doesn't mention.
  const textStyleId = readStyleId(entry.styleIdForText);
  const fillStyleId = readStyleId(entry.styleIdForFill);
  return {
    ...(entry.styleIdForText && textStyleId !== readStyleId(node.styleIdForText) && { textStyleId }),
    ...(entry.styleIdForFill && fillStyleId !== readStyleId(node.styleIdForFill) && { fillStyleId }),
  };
}

/** The target of a link to a node is its GUID's text. */
function readHyperlink({ url, guid }: Fig.Hyperlink = {}): Hyperlink | undefined {
  // An address goes before a node; an empty one counts as none, and a null GUID links to nothing.
  if (url) return { type: 'URL', value: url };
  return guid && !isNullGuid(guid) ? { type: 'NODE', value: guidToString(guid) } : undefined;
}
