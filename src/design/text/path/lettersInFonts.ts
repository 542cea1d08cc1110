import type { DesignNode } from '#design/scene';
import { resolveTextDirection } from '../direction/resolveTextDirection';
import { displayedText } from '../displayed/displayedText';
import type { FontKey } from '../fonts/fontKeys';
import type { GlyphRunEntry } from '../fonts/glyphs/createGlyphQueries';
import { fontGlyphs } from '../fonts/sharedFonts';
import { candidateFaces } from '../paragraph/decorations/candidateFonts';
import { fontOf } from '../paragraph/shaping/shapedTextStyle';

/** The letters of a text in one line, from left to right, each from the first font that has it. What no font has shows as boxes of the text's own. */
export function lettersInFonts(node: DesignNode): readonly GlyphRunEntry[] | null {
  const [own, ...others] = [...candidateFaces(fontOf(node, {}))].filter(
    ({ family, style }) => fontGlyphs.glyphOutlineProvider(family, style) !== null,
  );
  if (!own) return null;
  const pieces = piecesOf(displayedText(node), own, others);
  const inOrder = resolveTextDirection(node) === 'RTL' ? pieces.reverse() : pieces;
  return inOrder.flatMap(
    ({ face, text }) => fontGlyphs.glyphRunOutlines(face.family, face.style, text, node.fontSize) ?? [],
  );
}

interface Piece {
  readonly face: FontKey;
  readonly isRightToLeft: boolean;
  text: string;
}

/** A text apart by its fonts and directions. */
function piecesOf(text: string, own: FontKey, others: readonly FontKey[]): Piece[] {
  const pieces: Piece[] = [];
  const has = ({ family, style }: FontKey, character: string) => fontGlyphs.hasGlyph(family, style, character);
  for (const character of text) {
    const last = pieces.at(-1);
    const isLetter = /[\p{L}\p{N}]/u.test(character);
    const isRightToLeft = isLetter
      ? resolveTextDirection({ text: character, textDirection: 'AUTO' }) === 'RTL'
      : (last?.isRightToLeft ?? false);
    // Spaces, signs and accents stay with the letters before them.
    const goesOn =
      last && last.isRightToLeft === isRightToLeft && has(last.face, character) && (!isLetter || last.face === own);
    if (last && (goesOn || /[\p{M}\p{Default_Ignorable_Code_Point}]/u.test(character))) {
      last.text += character;
      continue;
    }
    const face = has(own, character) ? own : (others.find((each) => has(each, character)) ?? own);
    if (last && last.face === face && last.isRightToLeft === isRightToLeft) last.text += character;
    else pieces.push({ face, isRightToLeft, text: character });
  }
  return pieces;
}
