/*
 * Turns a text into parallel arrays of segment widths and break data, from which lines are laid
 * out. White space is first normalized for the mode, then the text is cut into segments, and those
 * with CJK characters are cut again into smaller units. Each unit gets three measures: its width
 * within a line, what it needs to fit at a line's end, and what it paints there. The width of the
 * box plays no part here.
 */
import { fontMeasurer } from './FontMeasurer';
import type { PreparedText, TextChunk } from './PreparedText';
import { containsCJK } from './segments/characterTests';
import { segmentText } from './segments/segmentText';
import type { SegmentKind, TextSegment, WhiteSpaceMode } from './segments/TextSegment';
import { splitCJKUnits } from './splitCJKUnits';
import { textEngineProfile } from './textEngineProfile';

/** Measures a text for `layoutPreparedLines`. `font` is written as in CSS. */
export function prepareText(
  text: string,
  font: string,
  { whiteSpace: mode = 'normal' }: { readonly whiteSpace?: WhiteSpaceMode } = {},
): PreparedText {
  const { widthOf, graphemeAdvances } = fontMeasurer(font);
  const profile = textEngineProfile();
  const isKept = mode === 'pre-wrap';
  // Segment starts count from this normalized text, not from the text passed in.
  const normalized = normalize(text, isKept);
  const rules = { mode, preserveOrdinarySpaces: isKept, preserveHardBreaks: isKept };
  // A text that normalizes to nothing, such as a lone space in normal mode, yields empty arrays
  // and no chunks, and no hyphen or tab stop is measured.
  const units = normalized
    ? segmentText(normalized, rules, profile).flatMap((segment) =>
        splitSegment(segment, profile.carryCJKAfterClosingQuote),
      )
    : [];
  const hyphen = units.length ? widthOf('-') : 0;
  const measured = units.map((unit) => measureUnit(unit, widthOf, hyphen));
  const kinds = units.map(({ kind }) => kind);
  // Index i means the same unit in every array, so none of them may be filtered or reordered
  // alone. Grapheme advances are null for units that must not be broken inside, which includes CJK
  // units.
  return {
    segments: units.map((unit) => unit.text),
    kinds,
    widths: measured.map(({ width }) => width),
    lineEndFitAdvances: measured.map(({ fit }) => fit),
    lineEndPaintAdvances: measured.map(({ paint }) => paint),
    breakableFitAdvances: units.map((unit) =>
      unit.isBreakable && unit.isWordLike && unit.text.length > 1 ? graphemeAdvances(unit.text) : null,
    ),
    simpleLineWalkFastPath: kinds.every((kind) => plainKinds.has(kind)),
    discretionaryHyphenWidth: hyphen,
    tabStopAdvance: units.length ? 8 * widthOf(' ') : 0,
    chunks: chunksOf(kinds, isKept),
  };
}

/**
 * A single unit of another kind, such as a tab or soft hyphen, turns the fast path off for the
 * whole text.
 */
const plainKinds: ReadonlySet<SegmentKind> = new Set<SegmentKind>(['text', 'space', 'zero-width-break']);

function normalize(text: string, isKept: boolean): string {
  if (isKept) return text.replace(/\r\n|[\r\f]/g, '\n');
  // Runs collapse before the ends are trimmed, so at most one space is left to remove on each
  // side.
  return text.replace(/[ \t\n\r\f]+/g, ' ').replace(/^ | $/g, '');
}

interface TextUnit extends TextSegment {
  readonly isBreakable: boolean;
}

function splitSegment(segment: TextSegment, carryCJKAfterClosingQuote: boolean): TextUnit[] {
  if (segment.kind !== 'text' || !containsCJK(segment.text)) return [{ ...segment, isBreakable: true }];
  let { start } = segment;
  return splitCJKUnits(segment.text, carryCJKAfterClosingQuote).map((text) => {
    // The start is moved on first and taken back in the result: units of lengths 1 and 2 in a
    // segment at 4 start at 4 and 5.
    start += text.length;
    return { ...segment, text, start: start - text.length, isBreakable: !containsCJK(text) };
  });
}

/** Spaces hang over the end of a line; a soft hyphen shows nowhere else. */
function measureUnit({ text, kind }: TextUnit, widthOf: (text: string) => number, hyphen: number) {
  if (kind === 'tab' || kind === 'hard-break') return { width: 0, fit: 0, paint: 0 };
  if (kind === 'soft-hyphen') return { width: 0, fit: hyphen, paint: hyphen };
  const width = widthOf(text);
  if (kind === 'space' || kind === 'zero-width-break') return { width, fit: 0, paint: 0 };
  // Kept spaces need no room at the end of a line, yet they count as painted there, unlike
  // collapsible ones.
  return { width, fit: kind === 'preserved-space' ? 0 : width, paint: width };
}

function chunksOf(kinds: readonly SegmentKind[], isKept: boolean): TextChunk[] {
  const count = kinds.length;
  const whole = { startSegmentIndex: 0, endSegmentIndex: count, consumedEndSegmentIndex: count };
  if (!isKept || !count) return count ? [whole] : [];
  const chunks: TextChunk[] = [];
  let startSegmentIndex = 0;
  for (const [index, kind] of kinds.entries()) {
    if (kind !== 'hard-break') continue;
    // The break belongs to the chunk it ends but not to its content. For text, break, break, text
    // the chunks cover 0 to 1, 2 to 2 (an empty line) and 3 to 4.
    chunks.push({ startSegmentIndex, endSegmentIndex: index, consumedEndSegmentIndex: index + 1 });
    startSegmentIndex = index + 1;
  }
  // Nothing is added after a final break, so a closing newline makes no extra empty line.
  if (startSegmentIndex < count) chunks.push({ ...whole, startSegmentIndex });
  return chunks;
}
