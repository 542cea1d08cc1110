import { type FigFieldRows, keptAs, node, type RecordField, writtenAs } from './FigFieldRow';

const part = 'text';
/** The places of the letters in a file, and what comes with them. */
const letters = [
  'textData',
  'derivedTextData',
  'textUserLayoutVersion',
  'textExplicitLayoutVersion',
  'hyperlink',
] as const;

const ofLetters = <Name extends RecordField>(name: Name, absent?: unknown) => ({
  ...keptAs(part, name, absent),
  stale: [name, ...letters] as const,
  variable: null,
});
const ofText = {
  part,
  from: ['type', 'textData'],
  stale: letters,
  changed: { textData: { kind: 'text' } },
  variable: null,
} as const;
const ofFont = { part, from: ['fontName'], changed: { fontName: node() }, variable: null } as const;
const plain = <Name extends RecordField>(name: Name, absent?: unknown) => ({
  ...writtenAs(part, name, absent),
  variable: null,
});
const automatic = { value: 100, units: 'PERCENT' } as const;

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

export const text = {
  text: { ...ofText, variable: 'TEXT_DATA' },
  styleRuns: ofText,
  textParagraphs: ofText,
  /** Lines and spaces can be said in parts of it. */
  fontSize: {
    ...ofLetters('fontSize'),
    stale: ['fontSize', 'lineHeight', 'letterSpacing', 'textTracking', ...letters],
    variable: 'FONT_SIZE',
  },
  fontFamily: { ...ofFont, stale: ['fontName', 'fontVersion', ...letters], variable: 'FONT_FAMILY' },
  fontWeight: { ...ofFont, stale: ['semanticWeight', ...letters] },
  italic: { ...ofFont, stale: ['semanticItalic', ...letters] },
  textAlignHorizontal: ofLetters('textAlignHorizontal'),
  textAlignVertical: ofLetters('textAlignVertical'),
  textDirection: {
    part,
    from: ['pluginData'],
    stale: [],
    changed: { pluginData: { kind: 'metadata' } },
    variable: null,
  },
  textLanguage: { part, from: ['pluginData'], stale: [], changed: null, variable: null },
  leadingTrim: ofLetters('leadingTrim', 'NONE'),
  lineHeight: { ...ofLetters('lineHeight', automatic), variable: 'LINE_HEIGHT' },
  letterSpacing: {
    ...ofLetters('letterSpacing'),
    stale: ['letterSpacing', 'textTracking', ...letters],
    variable: 'LETTER_SPACING',
  },
  textAutoResize: { ...ofLetters('textAutoResize'), changed: { textAutoResize: { kind: 'layout-mode' } } },
  textTruncation: plain('textTruncation', 'DISABLED'),
  maxLines: ofLetters('maxLines', 0),
  textCase: plain('textCase', 'ORIGINAL'),
  textDecoration: plain('textDecoration', 'NONE'),
  textDecorationStyle: ofLetters('textDecorationStyle', 'SOLID'),
  textDecorationThickness: ofLetters('textDecorationThickness', automatic),
  textDecorationFills: ofLetters('textDecorationFillPaints', []),
  textDecorationSkipInk: plain('textDecorationSkipInk'),
  textUnderlineOffset: ofLetters('textUnderlineOffset', automatic),
  listSpacing: { ...ofLetters('listSpacing', 0), kept: [] },
  paragraphSpacing: { ...ofLetters('paragraphSpacing', 0), kept: [] },
  paragraphIndent: { ...ofLetters('paragraphIndent', 0), kept: [] },
  hangingList: { ...ofLetters('hangingList', false), kept: [] },
  fontVariations: ofLetters('fontVariations', []),
  fontFeatures: {
    part,
    from: Object.keys(featureChanges) as (keyof typeof featureChanges)[],
    stale: [
      'fontVariantCommonLigatures',
      'fontVariantContextualLigatures',
      'toggledOnOTFeatures',
      'toggledOffOTFeatures',
      ...letters,
    ],
    changed: featureChanges,
    variable: null,
  },
} satisfies Partial<FigFieldRows>;

const ofPath = { part: 'textPath', stale: [], changed: null, variable: null } as const;

export const textCaches = {
  textPicture: { notInFiles: 'It is drawn from the text.' },
  derivedTextGlyphs: { part, from: ['derivedTextData'], stale: [], changed: null, variable: null },
  textPathData: { ...ofPath, from: ['vectorData', 'textPathStart'], kept: ['textPathStart'] },
  textPathBox: { ...ofPath, from: ['vectorData'] },
} satisfies Partial<FigFieldRows>;
