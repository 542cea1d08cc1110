/*
 * Gathers the text fields of a layer from one record, filling in a default for what the record
 * leaves out. Paragraphs, runs, fonts and units are read by their own modules, while the layout
 * that the file has kept is looked up once here and serves both the glyphs and `derivedLayout`.
 * Blobs are needed for the outlines of glyphs alone.
 */
import { type DesignNode, NodeMetadataKeys } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { convertFigPaints } from '../readPaints';
import { readRecordMetadata } from '../readRecordMetadata';
import { convertParagraphs } from './convertParagraphs';
import { convertStyleRuns, readTextDecoration } from './convertStyleRuns';
import { laidOutText } from './laidOutText';
import { readDerivedGlyphs } from './readDerivedGlyphs';
import { readFontName, readFontVariations, readOpenTypeFeatures } from './readFontSettings';
import { readDecorationLength, readLetterSpacing, readNodeLineHeight } from './textUnits';

/** What a record says about text; other layers have a text's defaults. `derivedLayout` is absent where the file has set none. */
export function convertTextFields(record: Fig.NodeChange, blobs: readonly Uint8Array[]) {
  // The default size is also what a letter spacing in percent is taken of, so both must come from
  // this one variable.
  const { textData, fontSize = 14, textAlignHorizontal = 'LEFT', textAlignVertical = 'TOP' } = record;
  const { characters = '' } = textData ?? {};
  // Undefined when the file has kept no layout; then there are no derived glyphs and no
  // `derivedLayout` key.
  const layout = laidOutText(record);
  return {
    text: characters,
    fontSize,
    textAlignHorizontal,
    textAlignVertical,
    ...readFontName(record),
    textAutoResize: record.textAutoResize ?? 'NONE',
    textCase: record.textCase ?? 'ORIGINAL',
    ...readDecoration(record),
    leadingTrim: record.leadingTrim ?? 'NONE',
    lineHeight: readNodeLineHeight(record),
    letterSpacing: readLetterSpacing(record.letterSpacing, fontSize),
    // An instance says 0 where its component has a limit.
    maxLines: record.maxLines || null,
    textParagraphs: convertParagraphs(textData),
    listSpacing: record.listSpacing ?? 0,
    paragraphSpacing: record.paragraphSpacing ?? 0,
    paragraphIndent: record.paragraphIndent ?? 0,
    hangingList: record.hangingList ?? false,
    styleRuns: convertStyleRuns(record),
    fontVariations: readFontVariations(record),
    fontFeatures: readOpenTypeFeatures(record),
    textTruncation: record.textTruncation === 'ENDING' ? 'ENDING' : 'DISABLED',
    textLanguage: readRecordMetadata(record, NodeMetadataKeys.textLanguage),
    textDirection: readRecordMetadata(record, NodeMetadataKeys.textDirection) ?? 'AUTO',
    derivedTextGlyphs: readDerivedGlyphs(layout, blobs, textData, record.type === 'TEXT_PATH'),
    ...(layout?.layoutSize && { derivedLayout: { width: layout.layoutSize.x, height: layout.layoutSize.y } }),
  } satisfies Partial<DesignNode>;
}

/**
 * Unlike the decoration of a run, which has only the keys that its entry says, this one gives
 * every field a value, so that runs have something to differ from. A thickness or offset that is
 * absent or in percent becomes null, which means automatic.
 */
function readDecoration(record: Fig.NodeChange) {
  return {
    textDecoration: readTextDecoration(record.textDecoration),
    textDecorationStyle: record.textDecorationStyle ?? 'SOLID',
    textDecorationThickness: readDecorationLength(record.textDecorationThickness),
    textDecorationFills: convertFigPaints(record.textDecorationFillPaints),
    textDecorationSkipInk: record.textDecorationSkipInk ?? true,
    textUnderlineOffset: readDecorationLength(record.textUnderlineOffset),
  } satisfies Partial<DesignNode>;
}
