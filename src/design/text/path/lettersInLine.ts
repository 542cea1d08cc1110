import { isDeepEqual } from '#basics';
import { type DesignNode, type PathCommand, pathCommandsToGeometryBlob, resolveTextDirection } from '#design/scene';
import { displayedText } from '../displayed/displayedText';
import { mapPoints } from '../fonts/glyphs/mapPoints';
import { fontManager } from '../fonts/sharedFonts';
import { emojiAt } from '../measure/emojiAt';
import { graphemeBoundary } from '../measure/graphemes';
import { buildParagraph } from '../paragraph/buildParagraph';
import { candidateFonts } from '../paragraph/decorations/candidateFonts';
import { glyphCommands } from '../paragraph/decorations/glyphCommands';
import { layoutGlyphs } from '../paragraph/decorations/layoutGlyphs';
import type { PositionedGlyph } from '../paragraph/decorations/PositionedGlyph';
import { fontOf } from '../paragraph/shaping/shapedTextStyle';
import type { LooseGlyph } from './glyphsOnPath';

/** The letters of a text from left to right, as they stand in one straight line; null while nothing can set it. */
export function lettersInLine(node: DesignNode): readonly LooseGlyph[] | null {
  const context = fontManager.textContext();
  if (!context) return null;
  const line: DesignNode = Object.assign({ ...node }, oneLine, { text: node.text.replaceAll('\n', ' ') });
  const layout = buildParagraph(context, line);
  try {
    const letters = joinedLetters(line, layoutGlyphs(line, layout, displayedText(line), 0) ?? []);
    const starts = letters.map((letter) => startOf(line, letter));
    const end = Math.max(...(letters.at(-1) ?? []).map(({ x, advance }) => x + advance));
    const box = boxInFont(line);
    return letters.map((letter, k) => {
      const [{ fontSize }] = letter;
      const firstCharacter = Math.min(...letter.map((glyph) => glyph.firstCharacter ?? 0));
      // What no font has shows as a box of the text's own. Emoji are pictures, which are drawn in their place.
      const missing = emojiAt(line.text, firstCharacter) ? [] : box;
      const outline = letter.flatMap((glyph) => movedRight(glyphCommands(glyph) ?? missing, glyph.x - starts[k]));
      return {
        commandsBlob: pathCommandsToGeometryBlob(outline.length ? outline : [{ type: 'Z' }], fontSize),
        fontSize,
        firstCharacter,
        advance: (starts[k + 1] ?? end) - starts[k],
      };
    });
  } finally {
    layout.delete();
  }
}

const oneLine = {
  textAutoResize: 'WIDTH_AND_HEIGHT',
  textAlignHorizontal: 'LEFT',
  textTruncation: 'DISABLED',
  maxLines: null,
  textParagraphs: [],
  paragraphSpacing: 0,
  paragraphIndent: 0,
  styleRuns: [],
} satisfies Partial<DesignNode>;

/** What readers see as one character stands on the path as one, such as a letter with its accents. */
function joinedLetters({ text }: DesignNode, glyphs: readonly PositionedGlyph[]): PositionedGlyph[][] {
  const letters: PositionedGlyph[][] = [];
  let last = -1;
  for (const glyph of glyphs) {
    const start = graphemeBoundary(text, (glyph.firstCharacter ?? 0) + 1, -1);
    if (start === last) letters.at(-1)?.push(glyph);
    else letters.push([glyph]);
    last = start;
  }
  return letters;
}

/** Accents come behind their letter in the direction of the text. */
function startOf({ text }: DesignNode, letter: readonly PositionedGlyph[]): number {
  const character = text.charAt(letter[0].firstCharacter ?? 0);
  const isRightToLeft = resolveTextDirection({ text: character, textDirection: 'AUTO' }) === 'RTL';
  return letter[isRightToLeft ? letter.length - 1 : 0].x;
}

/** Whether a text on a path has boxes for letters that its font lacks. Other fonts may have come since it was saved, and emoji need none. */
export function hasBoxesOnPath(node: DesignNode): boolean {
  const { textPathData, derivedTextGlyphs, fontSize } = node;
  if (!textPathData) return false;
  const box = pathCommandsToGeometryBlob(boxInFont(node), fontSize);
  return box.length > 0 && derivedTextGlyphs?.some(({ commandsBlob }) => isDeepEqual(commandsBlob, box)) === true;
}

/** What the font of a text shows for letters that it lacks. */
function boxInFont(node: DesignNode): readonly PathCommand[] {
  const [own] = candidateFonts(fontOf(node, {}));
  return own?.outline(0, node.fontSize) ?? [];
}

function movedRight(outline: readonly PathCommand[], by: number): readonly PathCommand[] {
  return by ? outline.map((command) => mapPoints(command, ({ x, y }) => ({ x: x + by, y }))) : outline;
}
