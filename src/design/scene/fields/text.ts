/*
 * Rows for texts, and for the caches that are worked out from them or come from a file. The shared
 * rows differ in `text`, which tells how much of the laid-out text a change undoes, from its words
 * down to mere ink. `applyNodeChanges` writes the cache resets before the changes themselves, so a
 * cache handed in together with an edit is kept. The functions at the end scale lengths nested in
 * runs, paragraphs and glyphs.
 */
import { cloneVectorNetwork } from '../geometry/vectorNetworks';
import { cloneEach, clonePaints, cloneRecord, cloneStyleRuns, cloneTextGlyphs } from '../nodes/cloneRecords';
import type { StyleRun } from '../text/StyleRun';
import type { TextGlyph } from '../text/TextGlyph';
import type { TextParagraph } from '../text/TextParagraph';
import type { TextPath } from '../text/TextPath';
import { type FieldRows, plain } from './FieldRow';
import { scaleParts, times } from './scaling';

/**
 * An instance is no text itself, so the layers in it take these over, not the instance.
 */
const ofText = { ...plain, instances: 'layers' } as const;
const words = { ...ofText, text: 'words' } as const;
/**
 * Unlike `words`, for fields such as alignment and line height, which move letters.
 */
const lines = { ...ofText, text: 'lines' } as const;
const room = { ...ofText, text: 'room' } as const;
/** Grows along where a drawing is pulled as a whole. */
const spacing = { ...words, scale: times, stretches: true } as const;
const settings = { ...words, copy: cloneEach } as const;

export const text = {
  text: { ...words, variable: 'STRING' },
  fontSize: { ...spacing, style: 'textStyleId', variable: 'FLOAT' },
  fontFamily: { ...words, style: 'textStyleId', variable: 'STRING' },
  fontWeight: { ...words, style: 'textStyleId' },
  italic: { ...words, style: 'textStyleId' },
  textAlignHorizontal: lines,
  textAlignVertical: lines,
  textDirection: lines,
  textLanguage: { ...ofText, instances: 'always' },
  leadingTrim: ofText,
  lineHeight: { ...lines, scale: times, stretches: true, style: 'textStyleId', variable: 'FLOAT' },
  letterSpacing: { ...spacing, style: 'textStyleId', variable: 'FLOAT' },
  textAutoResize: room,
  textTruncation: ofText,
  maxLines: room,
  textCase: { ...lines, style: 'textStyleId' },
  textDecoration: { ...ofText, text: 'ink', style: 'textStyleId' },
  textDecorationStyle: ofText,
  textDecorationThickness: { ...ofText, scale: times, stretches: true },
  textDecorationFills: { ...ofText, copy: clonePaints },
  textDecorationSkipInk: ofText,
  textUnderlineOffset: { ...ofText, scale: times, stretches: true },
  textParagraphs: { ...settings, scale: scaleParagraphs, stretches: true },
  listSpacing: spacing,
  paragraphSpacing: spacing,
  paragraphIndent: spacing,
  hangingList: words,
  styleRuns: { ...words, copy: cloneStyleRuns, scale: scaleStyleRuns, stretches: true, refers: true },
  fontVariations: settings,
  fontFeatures: { ...settings, style: 'textStyleId' },
} satisfies Partial<FieldRows>;

/**
 * The `text` influence stays null: these follow from the text, so writing them counts as no change
 * to it.
 */
const derived = { ...ofText, instances: 'special', stretches: true } as const;

/** What is worked out from a text, or comes with it from a file. */
export const textCaches = {
  textPicture: { ...ofText, copy: (bytes: Uint8Array) => new Uint8Array(bytes), instances: 'never' },
  derivedTextGlyphs: { ...derived, copy: cloneGlyphs, scale: scaleGlyphs },
  /** Stretched onto its box. */
  textPathData: { ...derived, copy: clonePath },
  textPathBox: {
    ...derived,
    copy: cloneRecord,
    // A text path has no `scale` in its own row; its box grows instead. At factor 0.5, a box 200
    // wide at x 40 becomes 100 wide at x 20.
    scale: (box, factor) => scaleParts(box, factor, 'x', 'y', 'width', 'height'),
  },
} satisfies Partial<FieldRows>;

function scaleStyleRuns(runs: readonly StyleRun[], factor: number): StyleRun[] {
  // The lengths sit in the nested `style`, so the run is rebuilt around a scaled one. A length
  // that the run doesn't set stays unset and isn't turned into a number.
  return cloneStyleRuns(runs).map((run) => ({ ...run, style: scaleParts(run.style, factor, ...lengthsOfCharacters) }));
}

/**
 * Read when a run is scaled, not when the function above is defined, so standing below it does no
 * harm. A new length in the styles of runs has to be listed here, or it keeps its old size while
 * the rest of the text grows.
 */
const lengthsOfCharacters = [
  'fontSize',
  'letterSpacing',
  'lineHeight',
  'textDecorationThickness',
  'textUnderlineOffset',
] as const;

function scaleParagraphs(paragraphs: readonly TextParagraph[], factor: number): TextParagraph[] {
  // `scaleParts` returns a new object for each paragraph, even if none of the three lengths is
  // set, so the given ones aren't changed.
  return paragraphs.map((each) => scaleParts(each, factor, 'listSpacing', 'paragraphSpacing', 'paragraphIndent'));
}

function cloneGlyphs(glyphs: readonly TextGlyph[]): readonly TextGlyph[] {
  // The fallback to an empty list keeps the promise of the row, whose `copy` must give a list, and
  // lets `scaleGlyphs` map the result unchecked.
  return cloneTextGlyphs(glyphs) ?? [];
}

/** The scaled glyphs of a text, whose outlines are in units of the font size. Without them, a text would lose its path together with its old letters. */
function scaleGlyphs(glyphs: readonly TextGlyph[], factor: number): readonly TextGlyph[] {
  // The glyph's outline is left alone because its `fontSize` grows: scaling both would enlarge the
  // letters twice. At factor 1.5, an advance of 10 at size 16 becomes 15 at size 24.
  return cloneGlyphs(glyphs).map((glyph) => scaleParts(glyph, factor, 'x', 'y', 'fontSize', 'advance'));
}

function clonePath(path: TextPath): TextPath {
  // The network and the size are nested records that a spread alone would share with the given
  // path.
  return { ...path, network: cloneVectorNetwork(path.network), normalizedSize: { ...path.normalizedSize } };
}
