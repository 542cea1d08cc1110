import type { LineMetrics, Paragraph } from 'canvaskit-wasm';
import type { BlockPlacement, LineRebuilder, SetLines } from '../heights/BlockPlacement';
import type { TextFont } from '../shaping/shapedTextStyle';

/** A paragraph of a text as it was set, with its place among the others. Offsets are those of the text as it is shown. */
export interface TextBlock {
  /** Paragraphs with the same key look the same; absent where all are one. */
  readonly key?: string;
  /** Set anew when less of it fits. */
  paragraph: Paragraph;
  readonly start: number;
  readonly length: number;
  /** Where it starts when the text is written in UTF-8. */
  readonly utf8Start: number;
  /** The free space before its first word, which counts as a character of the paragraph; 0 without one. */
  readonly leadWidth: number;
  /** Set as a single space, which is no character of the text. */
  readonly isEmpty: boolean;
  /** How far a list item stands in. */
  readonly inset: number;
  readonly isRtl: boolean;
  readonly spaceBefore: number;
  /** What the drawing library adds behind the last letter of each line. Designs have it between letters alone. */
  readonly letterSpacing: number;
  /** Puts the lines back on their edge, or in the middle. */
  readonly letterShift: number;
  readonly marker: ListMarkerText | null;
  /** For lines of different heights. */
  readonly lines: LineRebuilder | null;
  /** Sets the paragraph again for so many lines; null where it is never cut off. */
  readonly rebuild: ((maxLines: number) => Paragraph) | null;
  /** Sets the paragraph again for a width; null where it is the same in all. */
  readonly rebuildFor: ((width: number, maxLines: number) => Paragraph) | null;
  /** What came of laying it out last. */
  laid: LaidParagraph;
  /** The number of lines for which it was set last. */
  cap: number;
  x: number;
  y: number;
  /** false where all lines are used up before it. */
  isVisible: boolean;
  placement: BlockPlacement | null;
  /** Lines that were set apart before an edit. Those that are still wanted are taken from here. */
  spareLines: SetLines[];
}

/** Asking the drawing library for these takes longer than anything else. */
export interface LaidParagraph {
  /** The width that it was given. */
  readonly width: number;
  readonly height: number;
  readonly longestLine: number;
  readonly lines: readonly LineMetrics[];
  readonly isCutOff: boolean;
}

/** The bullet or number in front of a list item. */
export interface ListMarkerText {
  readonly paragraph: Paragraph;
  readonly kind: 'number' | 'bullet';
  /** Its font size. */
  readonly em: number;
  readonly face: TextFont;
  readonly width: number;
  readonly baseline: number;
  x: number;
  y: number;
  /** The line of the text on which it stands. */
  lineNumber: number;
}

/** What comes before a block's first character in its paragraph, in 16-bit units and in bytes. */
export function leadOf({ leadWidth }: TextBlock): { readonly units: number; readonly bytes: number } {
  return leadWidth > 0 ? { units: 1, bytes: 3 } : { units: 0, bytes: 0 };
}
