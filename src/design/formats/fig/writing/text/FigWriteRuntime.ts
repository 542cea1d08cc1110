import type { DesignNode, PathCommand, Rect } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

/** Sets texts while a design is saved, so that other programs can draw them without its fonts. */
export interface FigWriteRuntime {
  /** null where the text can't be set. */
  shapeText(node: DesignNode): ShapedText | null;
  /** The lines under and through the letters. */
  textDecorations(node: DesignNode, glyphs: readonly { firstCharacter?: number }[]): readonly DecorationRect[];
}

export interface ShapedText {
  readonly glyphs: readonly ShapedGlyph[];
  readonly baselines: readonly Fig.Baseline[];
  /** For each 16-bit unit of the text its distance from the start of its line. */
  readonly logicalIndexToCharacterOffsetMap: readonly number[];
}

/** All in pixels. */
export interface ShapedGlyph {
  /** null where the font has given no outlines. */
  readonly commands: readonly PathCommand[] | null;
  readonly x: number;
  readonly y: number;
  readonly fontSize: number;
  /** Absent for what belongs to no character, such as bullets. */
  readonly firstCharacter?: number;
  readonly advance: number;
}

export interface DecorationRect extends Rect {
  readonly firstCharacter: number;
}

export const NO_TEXT_SHAPING: FigWriteRuntime = { shapeText: () => null, textDecorations: () => [] };
