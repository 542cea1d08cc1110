import type { PathCommand } from '#design/scene';
import { mapPoints } from '../../fonts/glyphs/mapPoints';
import type { PositionedGlyph } from './PositionedGlyph';

/** The outline of a letter of a text, in relation to its place on the baseline; null where its font isn't known. */
export function glyphCommands({ id, fontSize, drop, source }: PositionedGlyph): readonly PathCommand[] | null {
  const outline = source?.outline(id, fontSize) ?? null;
  return outline && drop ? outline.map((command) => mapPoints(command, ({ x, y }) => ({ x, y: y + drop }))) : outline;
}
