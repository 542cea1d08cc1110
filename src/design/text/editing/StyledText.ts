import {
  type DesignNode,
  getParagraph,
  joinStyleRuns,
  paragraphIndexAt,
  replaceInParagraphs,
  type StyleRun,
  splitLines,
  type TextParagraph,
  trimTrailingParagraphs,
} from '#design/scene';

/** What a text says, the styles of its letters and the kinds of its lines. */
export type WrittenText = Pick<DesignNode, 'text' | 'styleRuns' | 'textParagraphs'>;

/** A part of a text as it stood there. */
export interface StyledText {
  readonly text: string;
  readonly styleRuns: readonly StyleRun[];
  /** By line; null where it wasn't taken as a whole, or says nothing of lists. */
  readonly lines: readonly (TextParagraph | null)[];
}

/** The letters from `start` to `end`. */
export function takeStyledText(
  { text, styleRuns, textParagraphs }: WrittenText,
  start: number,
  end: number,
): StyledText {
  const taken = text.slice(start, end);
  const first = paragraphIndexAt(text, start);
  const all = splitLines(text);
  const lines = splitLines(taken).map((_, k) => {
    const line = all[first + k];
    return line.start >= start && line.end <= end ? getParagraph(textParagraphs, first + k) : null;
  });
  // A single plain line is but a word, which belongs to the list in which it lands.
  const isWord = lines.length === 1 && lines[0]?.listType === 'NONE';
  return { text: taken, styleRuns: clipRuns(styleRuns, start, end, 0), lines: isWord ? [null] : lines };
}

/** Puts it in the place of some characters. Lines that it makes as a whole are of the kind that they were. */
export function putStyledText(
  base: WrittenText,
  [start, end]: readonly [start: number, end: number],
  { text: inserted, styleRuns, lines }: StyledText,
): WrittenText {
  const text = base.text.slice(0, start) + inserted + base.text.slice(end);
  const behind = start + inserted.length;
  const runs = [
    ...clipRuns(base.styleRuns, 0, start, 0),
    ...clipRuns(styleRuns, 0, inserted.length, start),
    ...clipRuns(base.styleRuns, end, base.text.length, behind),
  ];
  const textParagraphs = replaceInParagraphs(base.textParagraphs, base.text, [start, end], inserted);
  const first = paragraphIndexAt(text, start);
  const all = splitLines(text);
  const kinds = all.map((line, k) => {
    const isWhole = line.start >= start && line.end <= behind;
    return (isWhole && lines[k - first]) || getParagraph(textParagraphs, k);
  });
  return {
    text,
    styleRuns: joinStyleRuns(runs, text.length),
    textParagraphs: trimTrailingParagraphs(kinds, all.length),
  };
}

/** The styles between two places, which come to lie at `place`. */
function clipRuns(runs: readonly StyleRun[], from: number, to: number, place: number): StyleRun[] {
  return runs.flatMap(({ start, length, style }) => {
    const [first, end] = [Math.max(start, from), Math.min(start + length, to)];
    return first < end ? [{ start: first - from + place, length: end - first, style }] : [];
  });
}
