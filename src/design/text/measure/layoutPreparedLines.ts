/*
 * Fills lines greedily from measured segments: one line is open at a time, takes segments while
 * they fit, and is pushed to the result and cleared when it ends. Plain text goes through a short
 * loop, other text chunk by chunk, where a segment may be visited again after a line has ended
 * before it. The open line remembers its last break opportunity, so that it can end there with the
 * width that belongs to that place. Positions count segments and graphemes, and the text of a line
 * is cut out only when it ends.
 */
import { graphemesOf } from './graphemes';
import type { PreparedText, TextChunk } from './PreparedText';
import type { SegmentKind } from './segments/TextSegment';
import { textEngineProfile } from './textEngineProfile';

export interface PreparedLine {
  readonly text: string;
  /**
   * May be less than the text takes, which keeps a space at the end of a wrapped line while the
   * width leaves it out.
   */
  readonly width: number;
  readonly start: TextPosition;
  /** Right behind the line. */
  readonly end: TextPosition;
}

/** A character of a prepared text. */
export interface TextPosition {
  readonly segmentIndex: number;
  /**
   * As an end, 0 means that nothing of this segment belongs to the line: segment 3 with grapheme 0
   * ends right behind segment 2.
   */
  readonly graphemeIndex: number;
}

/** Breaks a text into lines no wider than `maxWidth`, as far as its words allow. */
export function layoutPreparedLines(
  prepared: PreparedText,
  maxWidth: number,
  lineHeight: number,
): { lineCount: number; height: number; lines: PreparedLine[] } {
  const walk = new LineWalk(prepared, maxWidth);
  // This way ignores the chunks, so it is only for texts without hard line breaks.
  if (prepared.simpleLineWalkFastPath) walk.passPlainText();
  else for (const chunk of prepared.chunks) walk.passChunk(chunk);
  const { lines } = walk;
  return { lineCount: lines.length, height: lines.length * lineHeight, lines };
}

interface OpenLine {
  readonly start: TextPosition;
  end: TextPosition;
  width: number;
  /** The last place behind a space or hyphen, with the widths that the line has when it ends there. */
  pending?: { readonly index: number; readonly fit: number; readonly paint: number; readonly kind: SegmentKind };
}

class LineWalk {
  readonly lines: PreparedLine[] = [];
  readonly #text: PreparedText;
  readonly #limit: number;
  readonly #profile = textEngineProfile();
  #line: OpenLine | undefined;

  constructor(text: PreparedText, maxWidth: number) {
    this.#text = text;
    // The tolerance is added once here, so fit tests have to compare with this limit and not with
    // maxWidth.
    this.#limit = maxWidth + this.#profile.lineFitEpsilon;
  }

  passPlainText(): void {
    const { widths, kinds, breakableFitAdvances } = this.#text;
    // The index stays where it is when a line ends before a word; the next round then places that
    // word with no line open, which always moves on.
    for (let index = 0; index < widths.length; ) {
      const line = this.#line;
      const width = widths[index];
      const isBreak = breakKinds.has(kinds[index]);
      if (!line && isBreak) index++;
      else if (!line) {
        if (!this.#placeBroken(index, width)) this.#add(index, width);
        index++;
      } else if (line.width + width <= this.#limit) {
        const before = line.width;
        this.#add(index, width);
        // With a limit of 100, a word of 60, a space of 5 and a word of 50, the line is noted as
        // 60 here. The second word would make it 115, so the line ends with 60.
        if (isBreak) line.pending = { index: index + 1, fit: before, paint: before, kind: kinds[index] };
        index++;
      } else if (isBreak) {
        // A space that doesn't fit still belongs to this line, but adds nothing to its width.
        this.#emit(line.width, { segmentIndex: index + 1, graphemeIndex: 0 });
        index++;
      } else if (line.pending) this.#emitAtPending(line, line.pending);
      else {
        this.#emit(line.width);
        if (width > this.#limit && breakableFitAdvances[index]) {
          this.#placeBroken(index, width);
          index++;
        }
      }
    }
    if (this.#line) this.#emit(this.#line.width);
  }

  passChunk({ startSegmentIndex, endSegmentIndex, consumedEndSegmentIndex }: TextChunk): void {
    const chunkEnd = { segmentIndex: consumedEndSegmentIndex, graphemeIndex: 0 };
    // Two hard breaks in a row still need an empty line between them.
    if (startSegmentIndex === endSegmentIndex) {
      this.#line = { start: { segmentIndex: startSegmentIndex, graphemeIndex: 0 }, end: chunkEnd, width: 0 };
      this.#emit(0);
      return;
    }
    for (let index = startSegmentIndex; index < endSegmentIndex; ) index = this.#passSegment(index);
    const line = this.#line;
    // Nothing is open if the chunk held only segments that are hidden at the start of a line.
    if (!line) return;
    const { pending } = line;
    const hangs = pending?.index === consumedEndSegmentIndex && pending.kind !== 'soft-hyphen';
    this.#emit(hangs ? pending.paint : line.width, chunkEnd);
  }

  /** Answers with the segment that comes next, which may be the same or an earlier one. */
  #passSegment(index: number): number {
    const { kinds, widths, lineEndFitAdvances, lineEndPaintAdvances, breakableFitAdvances } = this.#text;
    const kind = kinds[index];
    const line = this.#line;
    if (!line && hiddenAtStart.has(kind)) return index + 1;
    // It takes no room until a line ends at it, so the hyphen counts only in the pending widths.
    if (kind === 'soft-hyphen' && line) {
      const width = line.width + this.#text.discretionaryHyphenWidth;
      line.end = { segmentIndex: index + 1, graphemeIndex: 0 };
      line.pending = { index: index + 1, fit: width, paint: width, kind };
      return index + 1;
    }
    const before = line?.width ?? 0;
    const tab = kind === 'tab' ? this.#tabAdvance(before) : undefined;
    const advance = tab ?? widths[index];
    const endFit = tab ?? lineEndFitAdvances[index];
    // A tab adds nothing to the fit, so it may hang over the edge, though its advance is painted.
    const hangingFit = before + (tab === undefined ? lineEndFitAdvances[index] : 0);
    const hangingPaint = before + (tab ?? lineEndPaintAdvances[index]);
    if (line && before + endFit > this.#limit) {
      const { pending } = line;
      // The room for a hyphen can itself be too much, and then the line can't end there.
      const canEndAtPending = pending && pending.fit <= this.#limit;
      if (canEndAtPending && pending.kind === 'soft-hyphen' && this.#profile.preferEarlySoftHyphenBreak) {
        this.#emit(pending.paint, { segmentIndex: pending.index, graphemeIndex: 0 });
        // Goes back to what was already placed behind the hyphen, since that now begins the next
        // line.
        return pending.index;
      }
      // For other kinds this is the sum that was just found too large, so only a tab ends the line
      // here.
      if (breakKinds.has(kind) && hangingFit <= this.#limit) {
        this.#emit(hangingPaint, { segmentIndex: index + 1, graphemeIndex: 0 });
        return index + 1;
      }
      if (canEndAtPending) return this.#emitAtPending(line, pending) ? pending.index : index;
      this.#emit(this.#currentWidth(line));
      // What fits into a line of its own, or can't be broken, is tried again with no line open.
      // There a space is dropped and a tab gets a new advance.
      if (endFit <= this.#limit || !breakableFitAdvances[index]) return index;
    }
    if (this.#line || !this.#placeBroken(index, endFit)) this.#add(index, advance);
    if (this.#line && breakKinds.has(kind)) {
      this.#line.pending = { index: index + 1, fit: hangingFit, paint: hangingPaint, kind };
    }
    return index + 1;
  }

  #tabAdvance(width: number): number {
    const stop = this.#text.tabStopAdvance;
    if (!(stop > 0)) return 0;
    // With stops every 32, a line of 40 gets 24 more, and one of 64 a full 32. A tiny rest from
    // adding fractions counts as being on the stop.
    const rest = width % stop;
    return rest <= 0.000001 ? stop : stop - rest;
  }

  #add(index: number, advance: number): void {
    const end = { segmentIndex: index + 1, graphemeIndex: 0 };
    if (this.#line) {
      this.#line.width += advance;
      this.#line.end = end;
    } else this.#line = { start: { segmentIndex: index, graphemeIndex: 0 }, end, width: advance };
  }

  /** Breaks a word that no line can hold. Answers whether it had to and could. */
  #placeBroken(segmentIndex: number, width: number): boolean {
    const advances = this.#text.breakableFitAdvances[segmentIndex];
    if (width <= this.#limit || !advances) return false;
    // With a limit of 100 and four characters of 40, the first two are emitted as a line of 80.
    // The other two stay open, so that what follows can join them. A single character over the
    // limit gets a line to itself.
    for (const [graphemeIndex, advance] of advances.entries()) {
      const isLast = graphemeIndex === advances.length - 1;
      // The last character ends at the next segment, as whole segments do, so that ends can be
      // compared with pending places.
      const end = isLast
        ? { segmentIndex: segmentIndex + 1, graphemeIndex: 0 }
        : { segmentIndex, graphemeIndex: graphemeIndex + 1 };
      if (this.#line && this.#line.width + advance > this.#limit) this.#emit(this.#line.width);
      if (this.#line) {
        this.#line.width += advance;
        this.#line.end = end;
      } else this.#line = { start: { segmentIndex, graphemeIndex }, end, width: advance };
    }
    return true;
  }

  /** Ends the line behind its last space or hyphen, unless it goes on behind that. Answers whether it did end there. */
  #emitAtPending(line: OpenLine, { index, paint }: NonNullable<OpenLine['pending']>): boolean {
    // If words follow the pending place and still fit, the line ends behind them and not at the
    // break.
    const goesOn = line.end.segmentIndex > index || (line.end.segmentIndex === index && line.end.graphemeIndex > 0);
    if (goesOn) this.#emit(this.#currentWidth(line));
    else this.#emit(paint, { segmentIndex: index, graphemeIndex: 0 });
    return !goesOn;
  }

  #currentWidth({ width, end, pending }: OpenLine): number {
    // Only a line that stops right at a soft hyphen shows it, so only then does its width count.
    const endsHyphenated =
      pending?.kind === 'soft-hyphen' && pending.index === end.segmentIndex && end.graphemeIndex === 0;
    return endsHyphenated ? pending.paint : width;
  }

  #emit(width: number, end = this.#line?.end): void {
    const line = this.#line;
    if (line && end) this.lines.push({ text: lineText(this.#text, line.start, end), width, start: line.start, end });
    this.#line = undefined;
  }
}

/**
 * Hard breaks are missing here because the chunks already split the text at them.
 */
const breakKinds: ReadonlySet<SegmentKind> = new Set<SegmentKind>([
  'space',
  'preserved-space',
  'tab',
  'zero-width-break',
  'soft-hyphen',
]);
/**
 * Preserved spaces and tabs are not among these, so they keep their room at the start of a line.
 */
const hiddenAtStart: ReadonlySet<SegmentKind> = new Set<SegmentKind>(['space', 'zero-width-break', 'soft-hyphen']);

function lineText({ segments, kinds }: PreparedText, start: TextPosition, end: TextPosition): string {
  let text = '';
  for (let index = start.segmentIndex; index <= end.segmentIndex && index < segments.length; index++) {
    const from = index === start.segmentIndex ? start.graphemeIndex : 0;
    const to = index === end.segmentIndex ? end.graphemeIndex : undefined;
    if (to === 0 || kinds[index] === 'soft-hyphen' || kinds[index] === 'hard-break') continue;
    text += from || to ? graphemesOf(segments[index]).slice(from, to).join('') : segments[index];
  }
  // The hyphen shows only if text follows: "trans", a soft hyphen and "port", broken at segment 2,
  // give "trans-".
  const isHyphenated = !end.graphemeIndex && kinds[end.segmentIndex - 1] === 'soft-hyphen';
  return isHyphenated && end.segmentIndex < segments.length ? `${text}-` : text;
}
