import { isDeepEqual } from '#basics';
import { type DesignNode, type GeometryBlob, pathCommandsToGeometryBlob } from '#design/scene';
import { displayedText } from '../../displayed/displayedText';
import { styleAt } from '../../styles/styleAt';
import { featuresOf, fontOf } from '../shaping/shapedTextStyle';
import { candidateFonts } from './candidateFonts';
import { formsOf } from './formsOf';

/**
 * Those of some texts that brought mistaken letters from their file. Designs were once saved with the numbers that single Arabic and Hebrew letters
 * have in their own font, but the outlines that another one has under these. Where a letter's font is missing, nobody can tell.
 */
export function textsWithMistakenLetters(nodes: readonly DesignNode[]): readonly DesignNode[] {
  /** Files have the same outline only once. */
  const known = new Map<GeometryBlob, boolean>();
  return nodes.filter((node) => {
    if (!node.derivedTextGlyphs?.length || node.textPathData || !rightToLeft.test(node.text)) return false;
    const text = displayedText(node);
    return node.derivedTextGlyphs.some(({ commandsBlob, firstCharacter = -1 }) => {
      if (!rightToLeft.test(text.charAt(firstCharacter))) return false;
      const answer = known.get(commandsBlob) ?? isMistaken(node, text, firstCharacter, commandsBlob);
      known.set(commandsBlob, answer);
      return answer;
    });
  });
}

const rightToLeft = /[\p{sc=Arabic}\p{sc=Hebrew}\p{sc=Syriac}\p{sc=Thaana}\p{sc=Nko}]/u;

function isMistaken(node: DesignNode, text: string, start: number, stored: GeometryBlob): boolean {
  const style = styleAt(node.styleRuns, start);
  const [first, ...others] = candidateFonts(fontOf(node, style), style.fontVariations ?? node.fontVariations);
  const character = text.charAt(start);
  if (!first || first.covers(character)) return false;
  return others.some(
    (font) =>
      font.covers(character) &&
      formsOf(font, text, { start, end: start + 1 }, featuresOf(node, style)).some((glyph) => {
        const outline = first.outline(glyph, 1);
        return outline?.length && isDeepEqual(pathCommandsToGeometryBlob(outline), stored);
      }),
  );
}
