import type * as Fig from '../../schema/FigRecords';
import { laidOutText } from './laidOutText';

const usualFontSize = 14;

/** Files can give these as parts of the font size, and layers have pixels: whoever changes the size of a text changes them, too. */
export const partsOfFontSize = ['lineHeight', 'letterSpacing'] as const;

export function isPartOfFontSize(length: Fig.Number | undefined): boolean {
  return length !== undefined && length.units !== 'PIXELS' && length.value !== 0;
}

/** Pixels; null means automatic. */
export function readLineHeight(height: Fig.Number | undefined, fontSize = usualFontSize): number | null {
  if (!height) return null;
  const { value, units } = height;
  if (units === 'PIXELS') return value;
  if (units === 'RAW') return value * fontSize;
  return units === 'PERCENT' && value !== 100 ? (value / 100) * fontSize : null;
}

/** A font can stand closer than its text asks for: then the file's own layout has it right. */
export function readNodeLineHeight(record: Fig.NodeChange): number | null {
  const { lineHeight, fontSize, leadingTrim = 'NONE' } = record;
  // A trimmed line is lower than its text asks for by what is cut off.
  const measured =
    leadingTrim === 'NONE' ? (laidOutText(record)?.baselines?.[0]?.lineHeight ?? Number.NaN) : Number.NaN;
  return lineHeight?.units === 'PIXELS' && measured < lineHeight.value
    ? measured
    : readLineHeight(lineHeight, fontSize);
}

/** How thick a line under letters is, or how far below them; null means automatic. */
export function readDecorationLength(length: Fig.Number | undefined): number | null {
  return length && length.units !== 'PERCENT' ? length.value : null;
}

/** Pixels. */
export function readLetterSpacing(spacing: Fig.Number | undefined, fontSize = usualFontSize): number {
  if (!spacing) return 0;
  return spacing.units === 'PERCENT' ? (spacing.value / 100) * fontSize : spacing.value;
}
