/*
 * Turns the font of a text, or of one run in it, into the fields that files have for it: name,
 * variation axes and OpenType features. Its functions keep no state and get all they need as
 * arguments, with two constant tables that say which field a feature goes to. Whole texts and runs
 * go through the same functions, so both are written alike. The face key is not a field of a
 * record; digests are looked up by it.
 */
import type { DesignNode, FontFeature, FontVariation } from '#design/scene';
import { FONT_WEIGHT_NAMES, fontStyleName, stripFamilySuffix } from '#design/text';
import type * as Fig from '../../schema/FigRecords';
import { isOpenTypeFeature } from '../../schema/isOpenTypeFeature';

export type FontOfText = Pick<DesignNode, 'fontFamily' | 'fontWeight' | 'italic'>;

/** What files call a font's style, as in "Semi Bold Italic". */
function figFontStyleName(weight: number, italic: boolean): string {
  // Weights go to the nearest hundred, so 649 is named as 600 and 650 as 700; one without a name
  // in the table becomes Regular.
  const name = FONT_WEIGHT_NAMES[Math.round(weight / 100) * 100] ?? 'Regular';
  return italic ? `${name} Italic` : name;
}

export function figFontName({ fontFamily, fontWeight, italic }: FontOfText): Fig.FontName {
  return { family: stripFamilySuffix(fontFamily), style: figFontStyleName(fontWeight, italic), postscript: '' };
}

/** What of the family's name is missing there: whoever has several fonts for different sizes goes on with the same one. */
export function wholeFamilyName(family: string | undefined): string | null {
  return family && stripFamilySuffix(family) !== family ? family : null;
}

/** Under which a font's digest is kept while a design is saved. */
export function fontFaceKey({ fontFamily, fontWeight, italic }: FontOfText): string {
  // Others split this at the bar to ask the font manager for the loaded file, so the separator and
  // the order must stay.
  return `${stripFamilySuffix(fontFamily)}|${fontStyleName(fontWeight, italic)}`;
}

export function variationToFig({ axis, value }: FontVariation): Fig.FontVariation {
  if (axis.length !== 4) return { axisName: axis, value };
  // Packs the four letters into one number, the first as the highest: "wght" (119, 103, 104, 116)
  // gives 2003265652.
  const axisTag = [...axis].reduce((tag, letter) => tag * 256 + letter.charCodeAt(0), 0);
  return { axisTag, axisName: axis, value };
}

const switches = {
  LIGA: 'fontVariantCommonLigatures',
  CALT: 'fontVariantContextualLigatures',
  DLIG: 'fontVariantDiscretionaryLigatures',
  HLIG: 'fontVariantHistoricalLigatures',
  ORDN: 'fontVariantOrdinal',
  ZERO: 'fontVariantSlashedZero',
} as const;

const choices = {
  LNUM: ['fontVariantNumericFigure', 'LINING'],
  ONUM: ['fontVariantNumericFigure', 'OLDSTYLE'],
  PNUM: ['fontVariantNumericSpacing', 'PROPORTIONAL'],
  TNUM: ['fontVariantNumericSpacing', 'TABULAR'],
  FRAC: ['fontVariantNumericFraction', 'DIAGONAL'],
  AFRC: ['fontVariantNumericFraction', 'STACKED'],
  SMCP: ['fontVariantCaps', 'SMALL'],
  PCAP: ['fontVariantCaps', 'PETITE'],
  C2SC: ['fontVariantCaps', 'ALL_SMALL'],
  C2PC: ['fontVariantCaps', 'ALL_PETITE'],
  UNIC: ['fontVariantCaps', 'UNICASE'],
  TITL: ['fontVariantCaps', 'TITLING'],
} as const;

/** Files have a field of its own for most features, and two lists for the others. */
export function applyFontFeatures(features: readonly FontFeature[]): Fig.NodeChange {
  const fields: Record<string, unknown> = {};
  const toggled = { on: [] as Fig.OpenTypeFeature[], off: [] as Fig.OpenTypeFeature[] };
  for (const { tag, enabled } of features) {
    const name = tag.toUpperCase();
    if (isIn(switches, name)) fields[switches[name]] = enabled;
    else if (isIn(choices, name)) {
      const [field, value] = choices[name];
      // An enabled feature overwrites the field and a disabled one only fills an empty one, so
      // LNUM on and ONUM off give LINING in either order. Of two enabled ones, the later wins.
      if (enabled) fields[field] = value;
      else fields[field] ??= 'NORMAL';
    } else if (isOpenTypeFeature(name)) toggled[enabled ? 'on' : 'off'].push(name);
  }
  return {
    ...fields,
    ...(toggled.on.length > 0 && { toggledOnOTFeatures: toggled.on }),
    ...(toggled.off.length > 0 && { toggledOffOTFeatures: toggled.off }),
  };
}

function isIn<Table extends object>(table: Table, name: PropertyKey): name is keyof Table {
  return Object.hasOwn(table, name);
}
