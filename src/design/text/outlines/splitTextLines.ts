import type { DesignNode } from '#design/scene';
import { displayedText } from '../displayed/displayedText';
import { fontGlyphs } from '../fonts/sharedFonts';
import { cssFont } from '../measure/cssFont';
import { layoutPreparedLines } from '../measure/layoutPreparedLines';
import { prepareText } from '../measure/prepareText';
import type { StyledText } from './StyledText';

/** The lines of a text that is shown in one style, broken as the browser would. Their white space stays. */
export function splitPlainLines(node: DesignNode): string[] {
  const { width, textAutoResize } = node;
  const lines = displayedText(node).split('\n');
  if (textAutoResize === 'WIDTH_AND_HEIGHT') return lines;
  const font = cssFont(node);
  return lines.flatMap((line) => {
    if (!line) return line;
    try {
      return layoutPreparedLines(prepareText(line, font, { whiteSpace: 'pre-wrap' }), width, 0).lines.map(
        ({ text }) => text,
      );
    } catch {
      // Where nothing can be measured, the line stays whole.
      return line;
    }
  });
}

/** The same for a text in several styles, which breaks behind spaces or, in a long word, anywhere. */
export function splitStyledLines(text: StyledText, width: number): StyledText[] {
  const lines: StyledText[] = [];
  let start = 0;
  let breakAt = 0;
  let reach = 0;
  for (let index = 0; index < text.length; index++) {
    const { character } = text[index];
    if (character === '\n') {
      lines.push(text.slice(start, index));
      start = breakAt = index + 1;
      reach = 0;
      continue;
    }
    reach += advanceOf(text[index]);
    // Spaces hang over the end of a line.
    if (/\s/.test(character)) breakAt = index + 1;
    else if (width > 0 && reach > width && index > start) {
      const cut = breakAt > start ? breakAt : index;
      lines.push(text.slice(start, cut));
      start = breakAt = cut;
      reach = text.slice(cut, index + 1).reduce((sum, each) => sum + advanceOf(each), 0);
    }
  }
  return [...lines, text.slice(start)];
}

function advanceOf({ character, family, style, fontSize, letterSpacing }: StyledText[number]): number {
  const glyph = fontGlyphs.glyphOutlineProvider(family, style)?.glyphOf(character) ?? 0;
  return (fontGlyphs.glyphAdvanceWidth(family, style, glyph, fontSize) ?? 0) + letterSpacing;
}
