/** What one line of a text has of its own, as a list item or in its spacing. */
export interface TextParagraph {
  readonly listType: ListType;
  /** The level: 0 to 5 for a plain line, 1 to 5 for a list item. */
  readonly indentation: number;
  readonly listSpacing?: number;
  readonly paragraphSpacing?: number;
  readonly paragraphIndent?: number;
}

export type ListType = 'NONE' | 'ORDERED' | 'UNORDERED';
