import { type DesignNode, type PathCommand, textAlignmentShares } from '#design/scene';
import { fontGlyphs } from '../fonts/sharedFonts';
import { textTop } from '../paragraph/textTop';
import { type MissingLetters, type StyledText, styledText } from './StyledText';
import { splitPlainLines, splitStyledLines } from './splitTextLines';

/** Why a text can't become outlines without the drawing library. */
export type OutlineBlocker = 'not-text' | 'empty-text' | 'complex-script' | MissingLetters;

export interface TextOutlines {
  /** Each in relation to its own place on the baseline. */
  readonly glyphs: readonly { readonly commands: readonly PathCommand[]; readonly x: number; readonly y: number }[];
  readonly width: number;
  readonly height: number;
}

export function textOutlineSupport(
  node: DesignNode,
): { supported: true } | { supported: false; reason: OutlineBlocker } {
  const text = textOf(node);
  return typeof text === 'string' ? { supported: false, reason: text } : { supported: true };
}

/** The letters of a text as outlines, set by the font files alone; null where that can't be done. */
export function textToGlyphOutlines(node: DesignNode): TextOutlines | null {
  const text = textOf(node);
  if (typeof text === 'string') return null;
  const lines = linesOf(node, text);
  const lineHeight = node.lineHeight ?? Math.ceil(node.fontSize * 1.2);
  const height = lines.length * lineHeight;
  const top = textTop(node, height);
  let width = 0;
  const glyphs = lines.flatMap((line, index) => {
    const set = setLine(line);
    width = Math.max(width, set.width);
    const left = Math.max(0, node.width - set.width) * textAlignmentShares[node.textAlignHorizontal];
    return set.glyphs.map(({ commands, x }) => ({ commands, x: left + x, y: top + (index + 1) * lineHeight }));
  });
  return { glyphs, width, height };
}

function textOf(node: DesignNode): StyledText | OutlineBlocker {
  if (node.type !== 'TEXT') return 'not-text';
  if (!node.text) return 'empty-text';
  return complexScripts.test(node.text) ? 'complex-script' : styledText(node);
}

/** Scripts in which letters change with their neighbours. */
const complexScripts = /[\u0590-\u08FF\u0900-\u0DFF\uFB1D-\uFDFF\uFE70-\uFEFF]/;

function linesOf(node: DesignNode, text: StyledText): StyledText[] {
  if (node.textAutoResize === 'WIDTH_AND_HEIGHT') return splitStyledLines(text, 0);
  if (node.styleRuns.length) return splitStyledLines(text, node.width);
  // In one style, each character always comes from the same font.
  const known = new Map(text.map((each) => [each.character, each]));
  return splitPlainLines(node).map((line) =>
    Array.from(line, (character) => known.get(character) ?? { ...text[0], character }),
  );
}

/** Letters of one style are set together, so that they have their kerning. */
function setLine(line: StyledText): { glyphs: { commands: readonly PathCommand[]; x: number }[]; width: number } {
  const glyphs: { commands: readonly PathCommand[]; x: number }[] = [];
  const end = line.findLastIndex(({ character }) => character.trim()) + 1;
  let pen = 0;
  let width = 0;
  for (let start = 0; start < line.length; ) {
    const { character: _character, ...style } = line[start];
    let next = start + 1;
    while (next < line.length && next !== end && isAlike(line[next], style)) next++;
    const letters = line.slice(start, next).map(({ character }) => character);
    const run = fontGlyphs.glyphRunOutlines(style.family, style.style, letters.join(''), style.fontSize) ?? [];
    for (const { commands, advance } of run) {
      glyphs.push({ commands, x: pen });
      pen += advance + style.letterSpacing;
    }
    start = next;
    // Spaces at the end don't move an aligned line.
    if (start <= end) width = pen - style.letterSpacing;
  }
  return { glyphs, width };
}

function isAlike(one: StyledText[number], other: Omit<StyledText[number], 'character'>): boolean {
  return (
    one.family === other.family &&
    one.style === other.style &&
    one.fontSize === other.fontSize &&
    one.letterSpacing === other.letterSpacing
  );
}
