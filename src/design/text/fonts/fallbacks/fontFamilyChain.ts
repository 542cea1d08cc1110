import { DEFAULT_FONT_FAMILY } from '../fontKeys';

/** The families in which the drawing library looks for the letters of a text, in their order. */
export function fontFamilyChain(
  family: string,
  arabicFamilies: readonly string[],
  cjkFamilies: readonly string[],
): string[] {
  return [...new Set([family, DEFAULT_FONT_FAMILY, ...arabicFamilies, ...cjkFamilies])];
}
