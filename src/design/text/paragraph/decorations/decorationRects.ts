/*
 * Turns the underlines and strikethroughs of a text into rectangles. Characters are first gathered
 * into runs that look alike, the letters of each run are then split by baseline, and each such
 * line gets one rectangle, or several where ink cuts it. Letters are found by their first
 * character, so bullets, numbers and the ellipsis, which have none, get no line.
 */
import { isDeepEqual } from '#basics';
import type { DesignNode } from '#design/scene';
import { type InkSpan, inkSpanOfCommands } from '../../fonts/glyphs/inkSpans';
import { fontGlyphs } from '../../fonts/sharedFonts';
import type { FullCharacterStyle } from '../../styles/baseTextStyle';
import { characterStylesInRange } from '../../styles/characterStylesInRange';
import { fontOf } from '../shaping/shapedTextStyle';
import { glyphCommands } from './glyphCommands';
import type { DecorationRect, InkedGlyph, PositionedGlyph } from './PositionedGlyph';

export function hasDecorations({ textDecoration, styleRuns }: DesignNode): boolean {
  return [textDecoration, ...styleRuns.map(({ style }) => style.textDecoration)].some(
    (decoration) => decoration !== undefined && decoration !== 'NONE',
  );
}

/** The lines under and through a text. Where a letter reaches into the line under it, that has a gap. */
export function decorationRects(node: DesignNode, glyphs: readonly InkedGlyph[]): DecorationRect[] {
  if (!hasDecorations(node)) return [];
  const letters = glyphs.map((glyph, index) => ({ glyph, width: widthOf(glyph, glyphs[index + 1]) }));
  const byCharacter = groupBy(letters, ({ glyph }) => glyph.firstCharacter);
  const styles = characterStylesInRange(node, 0, node.text.length);
  const rects: DecorationRect[] = [];
  // A run ends where the look changes or at a line break, and the next one starts right there.
  // With "ab\nc" all underlined, the runs are 0 to 2 and 3 to 4; the break itself is skipped.
  for (let start = 0, end = 1; start < styles.length; start = end++) {
    const style = styles[start];
    if (style.textDecoration === 'NONE' || node.text[start] === '\n') continue;
    while (end < styles.length && node.text[end] !== '\n' && looksAlike(styles[end], style)) end++;
    const run = Array.from({ length: end - start }, (_, k) => byCharacter.get(start + k) ?? []).flat();
    // One run can wrap over several lines. Groups are never empty, which decorateLine needs, as it
    // reads the first letter. All pieces of a run carry the run's start as their first character.
    for (const line of groupBy(run, ({ glyph }) => glyph.y).values()) {
      rects.push(...decorateLine(node, style, line).map((rect) => ({ ...rect, firstCharacter: start })));
    }
  }
  return rects;
}

function groupBy<Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}

/** A letter of a text that was set, with its own outline as ink. */
export function inked(glyph: PositionedGlyph): InkedGlyph {
  const { x, y } = glyph;
  return {
    ...glyph,
    // The outline is fetched only when ink is asked for, so strikethroughs and lines that don't
    // skip ink never pay for it.
    ink: (top, bottom) => {
      const outline = glyphCommands(glyph);
      return outline ? inkSpanOfCommands(outline, x, y, top, bottom) : null;
    },
  };
}

interface PlacedLetter {
  readonly glyph: InkedGlyph;
  readonly width: number;
}

/**
 * Without an advance, a letter reaches to the next one on the same baseline. The last letter of a
 * line then has no width, and so can't cut a gap either.
 */
function widthOf({ advance, scaleX = 1, x, y }: InkedGlyph, next: InkedGlyph | undefined): number {
  if (advance !== undefined) return advance * scaleX;
  return next?.y === y ? next.x - x : 0;
}

function looksAlike(one: FullCharacterStyle, other: FullCharacterStyle): boolean {
  return lookFields.every((field) => isDeepEqual(one[field], other[field]));
}

const lookFields = [
  'textDecoration',
  'textDecorationStyle',
  'textDecorationThickness',
  'textUnderlineOffset',
  'fontFamily',
  'fontWeight',
  'italic',
  'fontSize',
  'textDecorationFills',
  'fills',
] as const;

function decorateLine(
  node: DesignNode,
  style: FullCharacterStyle,
  letters: readonly PlacedLetter[],
): Omit<DecorationRect, 'firstCharacter'>[] {
  const { fontSize: em, textDecorationFills, fills } = style;
  // Fills of the decoration's own win over those of the letters; an empty list counts as none.
  const own = [textDecorationFills, fills].find(({ length }) => length);
  const font = fontOf(node, style);
  const metrics = fontGlyphs.decorationMetrics(font.family, font.style) ?? DEFAULT_DECORATION_METRICS;
  const isUnderline = style.textDecoration === 'UNDERLINE';
  // Distances go down from the baseline, so a strikethrough has a negative one. At size 20 the
  // default metrics put an underline 3.98 below the baseline and a strikethrough 6.55 above it,
  // both 1.36 thick.
  const top = isUnderline ? (style.textUnderlineOffset ?? metrics.underlineTop * em) : metrics.strikethroughTop * em;
  const thickness = isUnderline
    ? (style.textDecorationThickness ?? metrics.underlineThickness * em)
    : metrics.strikethroughThickness * em;
  const isSolid = !isUnderline || style.textDecorationStyle === 'SOLID';
  const { y } = letters[0].glyph;
  const left = Math.min(...letters.map(({ glyph }) => glyph.x));
  const right = Math.max(...letters.map(({ glyph, width }) => glyph.x + width));
  const cuts =
    isUnderline && style.textDecorationSkipInk
      ? inkCuts(letters, y + top, y + top + thickness, isSolid ? thickness : 0.6 * thickness)
      : [];
  // Between two gaps, a solid piece shorter than the line is thick is dropped. A line without gaps
  // stays however short it is.
  return cutOut([left, right], cuts)
    .filter(([from, to]) => !cuts.length || !isSolid || to - from >= thickness)
    .map(([from, to]) => ({
      x: from,
      y: Math.round(y) + top,
      width: to - from,
      height: thickness,
      style: isUnderline ? style.textDecorationStyle : 'SOLID',
      fills: own === node.fills ? undefined : own,
    }));
}

/** For fonts that don't say it, in units of the font size. */
const DEFAULT_DECORATION_METRICS = {
  underlineTop: 0.19887,
  underlineThickness: 0.06818,
  strikethroughTop: -0.32742,
  strikethroughThickness: 0.06818,
};

/**
 * Ink counts only within the letter's own width, so a tail that hangs over a neighbour makes no
 * gap there. With a gap of 2, ink from 10 to 14 cuts from 8 to 16. The order from left to right is
 * what cutOut relies on.
 */
function inkCuts(letters: readonly PlacedLetter[], top: number, bottom: number, gap: number): InkSpan[] {
  return letters
    .flatMap(({ glyph, width }): InkSpan[] => {
      const span = glyph.ink(top, bottom);
      if (!span) return [];
      const from = Math.max(span[0], glyph.x);
      const to = Math.min(span[1], glyph.x + width);
      return from < to ? [[from - gap, to + gap]] : [];
    })
    .sort(([one], [other]) => one - other);
}

/**
 * Cuts must come sorted by their start, but may overlap: 0 to 30 with cuts 8 to 16 and 14 to 20
 * leaves 0 to 8 and 20 to 30. The start never moves back, so a cut inside an earlier one changes
 * nothing.
 */
function cutOut([left, right]: InkSpan, cuts: readonly InkSpan[]): InkSpan[] {
  const pieces: InkSpan[] = [];
  let start = left;
  for (const [from, to] of cuts) {
    if (start >= right) break;
    if (from > start) pieces.push([start, Math.min(from, right)]);
    start = Math.max(start, to);
  }
  if (start < right) pieces.push([start, right]);
  return pieces;
}
