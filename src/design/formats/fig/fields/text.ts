/*
 * Says where the contents, font and paragraph settings of a text stand in a record, and in a
 * second table what is derived from them or runs along a path. Rows for one record field come from
 * `plain`, while those that share a source reuse a base. Keys written after a spread replace what
 * the base says.
 */
import { type FigFieldRows, node, type RecordField, saidAs } from './FigFieldRow';

const part = 'text';

/**
 * Sets `variable` to null, so rows that can have one, such as `fontSize`, must name it after the
 * spread.
 */
const plain = <Name extends RecordField>(name: Name, absent?: unknown) => ({
  ...saidAs(part, name, absent),
  variable: null,
});
/**
 * The letters, their styles and the paragraphs all lie in `textData`, so a change of one is a
 * change of that whole field.
 */
const ofText = {
  part,
  from: ['type', 'textData'],
  changed: { textData: { kind: 'text' } },
  variable: null,
} as const;
/**
 * Family, weight and slant are read from the same `fontName`, and can't change apart from each
 * other in a record.
 */
const ofFont = { part, from: ['fontName'], changed: { fontName: node() }, variable: null } as const;
/**
 * The absent value of line height, decoration thickness and underline offset alike.
 */
const automatic = { value: 100, units: 'PERCENT' } as const;

/**
 * One layer field, `fontFeatures`, is spread over these twelve record fields. The keys also make
 * up its `from`, so an entry added here is read as well. The first two have no absent value given,
 * unlike the others.
 */
const featureChanges = {
  fontVariantCommonLigatures: node(),
  fontVariantContextualLigatures: node(),
  fontVariantDiscretionaryLigatures: node(false),
  fontVariantHistoricalLigatures: node(false),
  fontVariantOrdinal: node(false),
  fontVariantSlashedZero: node(false),
  fontVariantNumericFigure: node('NORMAL'),
  fontVariantNumericSpacing: node('NORMAL'),
  fontVariantNumericFraction: node('NORMAL'),
  fontVariantCaps: node('NORMAL'),
  toggledOnOTFeatures: node([]),
  toggledOffOTFeatures: node([]),
};

/**
 * `textAutoResize` replaces the `changed` of `plain`, as its change is of the kind 'layout-mode'.
 * The cast in `fontFeatures` is needed because `Object.keys` returns plain strings.
 */
export const text = {
  text: { ...ofText, variable: 'TEXT_DATA' },
  /** A link of the whole text belongs to each of its letters. */
  styleRuns: { ...ofText, from: ['type', 'textData', 'hyperlink'] },
  textParagraphs: ofText,
  fontSize: { ...plain('fontSize'), variable: 'FONT_SIZE' },
  fontFamily: { ...ofFont, from: ['fontName', 'pluginData'], variable: 'FONT_FAMILY' },
  fontWeight: ofFont,
  italic: ofFont,
  textAlignHorizontal: plain('textAlignHorizontal'),
  textAlignVertical: plain('textAlignVertical'),
  textDirection: {
    part,
    from: ['pluginData'],
    changed: { pluginData: { kind: 'metadata' } },
    variable: null,
  },
  textLanguage: { part, from: ['pluginData'], changed: null, variable: null },
  leadingTrim: plain('leadingTrim', 'NONE'),
  lineHeight: { ...plain('lineHeight', automatic), variable: 'LINE_HEIGHT' },
  letterSpacing: { ...plain('letterSpacing'), variable: 'LETTER_SPACING' },
  textAutoResize: { ...plain('textAutoResize'), changed: { textAutoResize: { kind: 'layout-mode' } } },
  textTruncation: plain('textTruncation', 'DISABLED'),
  maxLines: plain('maxLines', 0),
  textCase: plain('textCase', 'ORIGINAL'),
  textDecoration: plain('textDecoration', 'NONE'),
  textDecorationStyle: plain('textDecorationStyle', 'SOLID'),
  textDecorationThickness: plain('textDecorationThickness', automatic),
  textDecorationFills: plain('textDecorationFillPaints', []),
  textDecorationSkipInk: plain('textDecorationSkipInk'),
  textUnderlineOffset: plain('textUnderlineOffset', automatic),
  listSpacing: plain('listSpacing', 0),
  paragraphSpacing: plain('paragraphSpacing', 0),
  paragraphIndent: plain('paragraphIndent', 0),
  hangingList: plain('hangingList', false),
  fontVariations: plain('fontVariations', []),
  fontFeatures: {
    part,
    from: Object.keys(featureChanges) as (keyof typeof featureChanges)[],
    changed: featureChanges,
    variable: null,
  },
} satisfies Partial<FigFieldRows>;

/**
 * Text on a path can't be changed through these rows, nor bound to a variable.
 */
const ofPath = { part: 'textPath', changed: null, variable: null } as const;

export const textCaches = {
  textPicture: { notInFiles: 'It is drawn from the text.' },
  derivedTextGlyphs: { part, from: ['derivedTextData'], changed: null, variable: null },
  textPathData: { ...ofPath, from: ['vectorData', 'textPathStart'] },
  textPathBox: { ...ofPath, from: ['vectorData'] },
} satisfies Partial<FigFieldRows>;
