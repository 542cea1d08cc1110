import { type FontFace, parseFontStyle, plainFace } from './fontStyles';
import { stripFamilySuffix } from './stripFamilySuffix';
import { weightFallbackOrder } from './weightFallbackOrder';

type LocalFace = { readonly family: string; readonly style: string };

/** Finds a font among those of the device: the style that is asked for, or else the nearest that its family has. */
export function matchLocalFace<Font extends LocalFace>(
  fonts: readonly Font[],
  family: string,
  style = 'Regular',
): Font | undefined {
  const plain = stripFamilySuffix(family);
  // Files name a family without what it is made for.
  const related = fonts.map((font) => font.family).filter((name) => stripFamilySuffix(name) === plain);
  const names = new Set([family, plain, ...related.sort((a, b) => beyondText(a) - beyondText(b))]);
  const families = [...names].map((name) => fonts.filter((font) => font.family === name));
  const { weight, italic } = parseFontStyle(style);
  for (const faces of families) {
    const match = faces.find((font) => font.style === style) ?? findFace(faces, { weight, italic });
    if (match) return match;
  }
  for (const faces of families) {
    for (const slanted of [italic, !italic]) {
      for (const heavy of weightFallbackOrder(weight)) {
        const standIn = findFace(faces, { weight: heavy, italic: slanted });
        if (standIn) return standIn;
      }
    }
    // Some families have nothing but a "Display" or "Condensed".
    if (faces.length) return faces[0];
  }
  return undefined;
}

/** How far the size that a family is made for lies from that of most texts. */
function beyondText(family: string): number {
  const [size] = /\d+(?=\D+$)/.exec(family) ?? [];
  return size ? Math.abs(Number(size) - 14) : 0;
}

function findFace<Font extends LocalFace>(faces: readonly Font[], { weight, italic }: FontFace): Font | undefined {
  return faces.find(({ style }) => {
    const face = plainFace(style);
    return face?.weight === weight && face.italic === italic;
  });
}
