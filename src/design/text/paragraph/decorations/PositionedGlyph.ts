import type { Paint } from '#design/scene';
import type { GlyphOutlineProvider } from '../../fonts/glyphs/createGlyphQueries';
import type { InkSpan } from '../../fonts/glyphs/inkSpans';

/** A letter of a text as it was set. */
export interface PositionedGlyph {
  /** Its number in its font. */
  readonly id: number;
  readonly x: number;
  /** On the baseline. */
  readonly y: number;
  /** The same on the canvas, where each line has its letters a whole number of pixels below its top. */
  readonly drawnY: number;
  /** How far below the baseline it is set, as some accents and dots are. */
  readonly drop: number;
  readonly fontSize: number;
  /** The first character that it shows, of the text as it was typed; absent for bullets, numbers and the ellipsis. */
  readonly firstCharacter?: number;
  readonly advance: number;
  /** Where its line begins. */
  readonly lineLeft: number;
  /** Its font; null where that isn't known. */
  readonly source: GlyphOutlineProvider | null;
}

/** What of a letter a line under it goes by. */
export interface InkedGlyph {
  readonly x: number;
  readonly y: number;
  readonly firstCharacter?: number;
  readonly advance?: number;
  readonly scaleX?: number;
  /** How far its ink reaches between two heights. */
  ink(top: number, bottom: number): InkSpan | null;
}

/** A piece of a line under or through a text. */
export interface DecorationRect {
  readonly firstCharacter: number;
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  readonly style: 'SOLID' | 'DOTTED' | 'WAVY';
  /** Where they aren't those of the text. */
  readonly fills: readonly Paint[] | undefined;
}
