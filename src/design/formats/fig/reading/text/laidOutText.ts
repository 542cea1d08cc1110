import { pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';

/** The text as the program that wrote the file had set it. Old files keep that with the characters. */
export function laidOutText({ derivedTextData, textData }: Fig.NodeChange): Fig.DerivedTextData | undefined {
  return derivedTextData ?? (textData?.layoutSize || textData?.glyphs ? textData : undefined);
}

/** The characters without how they were set. */
export function typedText(textData: Fig.TextData): Fig.TextData {
  return pickFields(textData, typedFields);
}

// biome-ignore format: a list reads best in lines.
const typedFields = [
  'characters', 'characterStyleIDs', 'styleOverrideTable', 'lines', 'layoutVersion', 'fallbackFonts',
  'minContentHeight',
] as const satisfies readonly Exclude<keyof Fig.TextData, keyof Fig.DerivedTextData>[];
