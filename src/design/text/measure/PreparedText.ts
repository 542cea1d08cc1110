import type { SegmentKind } from './segments/TextSegment';

/** A text that was measured once and can be broken into lines of any width. All lists have one entry for each segment. */
export interface PreparedText {
  readonly segments: readonly string[];
  readonly kinds: readonly SegmentKind[];
  readonly widths: readonly number[];
  /** What a segment adds to a line that ends after it: in the test whether it fits, and in the width that the line is said to have. */
  readonly lineEndFitAdvances: readonly number[];
  readonly lineEndPaintAdvances: readonly number[];
  /** What each character adds, for words that may be broken inside. */
  readonly breakableFitAdvances: readonly (readonly number[] | null)[];
  /** Whether there is nothing but words and spaces. */
  readonly simpleLineWalkFastPath: boolean;
  readonly discretionaryHyphenWidth: number;
  readonly tabStopAdvance: number;
  readonly chunks: readonly TextChunk[];
}

/** What lies between two hard line breaks. All three count segments; the last one also counts the line break. */
export interface TextChunk {
  readonly startSegmentIndex: number;
  readonly endSegmentIndex: number;
  readonly consumedEndSegmentIndex: number;
}
