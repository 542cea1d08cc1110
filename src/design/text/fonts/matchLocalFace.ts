import { parseFontStyle } from './fontStyles';
import { stripFamilySuffix } from './stripFamilySuffix';
import { weightFallbackOrder } from './weightFallbackOrder';

/** Finds a font among those of the device. A style that is asked for must be there; otherwise the plainest of the family will do. */
export function matchLocalFace<Font extends { readonly family: string; readonly style: string }>(
  fonts: readonly Font[],
  family: string,
  style?: string,
): Font | undefined {
  const wanted = parseFontStyle(style);
  for (const name of new Set([family, stripFamilySuffix(family)])) {
    const faces = fonts.filter((font) => font.family === name);
    const find = (weight: number, italic: boolean) =>
      faces.find((font) => {
        const face = parseFontStyle(font.style);
        return face.weight === weight && face.italic === italic;
      });
    const match = faces.find((font) => font.style === style) ?? find(wanted.weight, wanted.italic);
    if (match) return match;
    if (style !== undefined) continue;
    for (const italic of [wanted.italic, !wanted.italic]) {
      for (const weight of weightFallbackOrder(wanted.weight)) {
        const standIn = find(weight, italic);
        if (standIn) return standIn;
      }
    }
  }
  return undefined;
}
