import type { Paragraph } from 'canvaskit-wasm';

/** Where the lines of a paragraph stand that are not all of one height. */
export interface BlockPlacement {
  readonly height: number;
  /** How far each line lies below the place where the paragraph has it. */
  readonly offsets: readonly number[];
  readonly boxes: readonly LineBox[];
  /** Drawn in place of the paragraph, where its lines move apart. */
  readonly pieces: readonly LinePiece[] | null;
}

export interface LineBox {
  readonly height: number;
  /** From its top to the baseline. */
  readonly ascent: number;
}

/** Some lines of a paragraph, set apart from the others. */
export interface LinePiece extends SetLines {
  readonly x: number;
  readonly y: number;
}

export interface SetLines {
  /** Lines with the same key look the same in a text with the same look. */
  readonly key: string;
  readonly width: number;
  readonly paragraph: Paragraph;
  readonly letters: readonly (readonly PlacedLetter[])[];
}

export interface PlacedLetter {
  readonly id: number;
  readonly x: number;
  readonly y: number;
}

/** What of a paragraph sets its lines apart. Offsets are those of the paragraph. */
export interface LineRebuilder {
  /** Whether all characters of the text have one font and line height, and its lines need no boxes of their own. */
  readonly isUniform: boolean;
  /** Whether they have the height that the text says already. */
  readonly hasFixedLines: boolean;
  /** The characters with the line height that they ask for; null means as high as they are. */
  readonly heights: readonly { readonly start: number; readonly end: number; readonly lineHeight: number | null }[];
  /** The box of a line behind the last line break, which looks like the node itself. */
  emptyLine(): LineBox;
  /** Sets some characters as so many lines; null where that can't be done. */
  readonly build:
    | ((
        start: number,
        end: number,
        lineCount: number,
        isTruncated: boolean,
      ) => { readonly key: string; set(): Paragraph })
    | null;
}
