/*
 * Reads the font of a record, be it a whole text or an entry for some of its characters: family,
 * weight and slant, OpenType features and variation axes. The three readers don't depend on each
 * other. The tables for features map fields of the record to tags, and their order decides the
 * order of the result.
 */
import { type CharacterStyle, type FontFeature, type FontVariation, NodeMetadataKeys } from '#design/scene';
import { parseFontStyle, stripFamilySuffix } from '#design/text';
import type * as Fig from '../../schema/FigRecords';
import { readRecordMetadata } from '../readRecordMetadata';

export function readFontName(
  record: Fig.NodeChange,
): Required<Pick<CharacterStyle, 'fontFamily' | 'fontWeight' | 'italic'>> {
  const { family, style } = record.fontName ?? { family: 'Inter', style: '' };
  // The metadata can hold a longer family name than `fontName` does. It counts only while it still
  // comes down to the same family once its suffix is stripped.
  const whole = readRecordMetadata(record, NodeMetadataKeys.fontFamily);
  // Somebody else may have given the text another font since.
  const fontFamily = whole && stripFamilySuffix(whole) === family ? whole : family;
  const { weight, italic } = parseFontStyle(style);
  // Files would call an oblique font italic from then on.
  return { fontFamily, fontWeight: weight, italic: italic && !/obl/i.test(style) };
}

/**
 * Fields that are on or off, each for one tag. An explicit false is kept as a feature that is
 * switched off.
 */
const switches = {
  fontVariantCommonLigatures: 'LIGA',
  fontVariantContextualLigatures: 'CALT',
  fontVariantDiscretionaryLigatures: 'DLIG',
  fontVariantHistoricalLigatures: 'HLIG',
  fontVariantOrdinal: 'ORDN',
  fontVariantSlashedZero: 'ZERO',
} as const;

/**
 * Fields with one of several values, which can stand for two tags at once: ALL_SMALL gives SMCP
 * and C2SC. Values not listed here give none.
 */
const choices = {
  fontVariantNumericFigure: { LINING: ['LNUM'], OLDSTYLE: ['ONUM'] },
  fontVariantNumericSpacing: { PROPORTIONAL: ['PNUM'], TABULAR: ['TNUM'] },
  fontVariantNumericFraction: { DIAGONAL: ['FRAC'], STACKED: ['AFRC'] },
  fontVariantCaps: {
    SMALL: ['SMCP'],
    PETITE: ['PCAP'],
    ALL_SMALL: ['SMCP', 'C2SC'],
    ALL_PETITE: ['PCAP', 'C2PC'],
    UNICASE: ['UNIC'],
    TITLING: ['TITL'],
  },
} as const;

const switchFields = Object.keys(switches) as (keyof typeof switches)[];
const choiceFields = Object.keys(choices) as (keyof typeof choices)[];

/** Files say the same feature in several ways, of which the first counts. */
export function readOpenTypeFeatures(record: Fig.NodeChange): readonly FontFeature[] {
  // The order is the precedence: named fields first, then the lists of toggled tags, where on goes
  // before off.
  const features: (readonly [tag: string, enabled: boolean])[] = [
    ...switchFields.flatMap((field) => {
      const enabled = record[field];
      return enabled === undefined ? [] : [[switches[field], enabled] as const];
    }),
    ...choiceFields.flatMap((field) => {
      const tags: Readonly<Record<string, readonly string[]>> = choices[field];
      return (tags[record[field] ?? ''] ?? []).map((tag) => [tag, true] as const);
    }),
    ...(record.toggledOnOTFeatures ?? []).map((tag) => [tag, true] as const),
    ...(record.toggledOffOTFeatures ?? []).map((tag) => [tag, false] as const),
  ];
  // A map keeps the last value set for a key, so the list is reversed to let the first one win.
  // With ZERO on by its field and off by the list, ZERO stays on. Its place in the result is that
  // of its first mention.
  const first = new Map([...features].reverse());
  return [...new Set(features.map(([tag]) => tag))].map((tag) => ({ tag, enabled: first.get(tag) === true }));
}

export function readFontVariations({ fontVariations = [] }: Fig.NodeChange): readonly FontVariation[] {
  return fontVariations.flatMap(({ axisTag, axisName = '', value }) => {
    // The number goes before the name. An axis with neither, or without a numeric value, is
    // dropped.
    const axis = typeof axisTag === 'number' ? fourLetters(axisTag) : axisName;
    return typeof value === 'number' && axis ? [{ axis, value }] : [];
  });
}

/** A tag of four letters as one number, the first letter in its highest byte. */
function fourLetters(tag: number): string {
  // 0x77676874 splits into 0x77, 0x67, 0x68 and 0x74, which spell `wght`.
  return String.fromCharCode(...[24, 16, 8, 0].map((shift) => (tag >>> shift) & 0xff));
}
