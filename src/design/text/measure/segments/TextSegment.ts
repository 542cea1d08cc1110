/** A piece of a text in which no line breaks, or what stands between two of them. */
export interface TextSegment {
  readonly text: string;
  readonly kind: SegmentKind;
  readonly isWordLike: boolean;
  /** In the whole text. */
  readonly start: number;
}

export type SegmentKind =
  'text' | 'space' | 'preserved-space' | 'tab' | 'hard-break' | 'glue' | 'zero-width-break' | 'soft-hyphen';

/** Whether spaces and line breaks count as they are written. */
export interface WhiteSpaceRules {
  readonly mode: WhiteSpaceMode;
  readonly preserveOrdinarySpaces: boolean;
  readonly preserveHardBreaks: boolean;
}

export type WhiteSpaceMode = 'normal' | 'pre-wrap';
