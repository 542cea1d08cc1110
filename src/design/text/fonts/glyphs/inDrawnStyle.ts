import type { PathCommand } from '#design/scene';
import type { FontFace } from '../fontStyles';
import type { GlyphOutlineProvider } from './createGlyphQueries';
import { emboldened } from './emboldened';
import { mapPoints } from './mapPoints';

/** A font's letters as the drawing library shows them where the family has no such style: made heavier, or slanted. */
export function inDrawnStyle(font: GlyphOutlineProvider, wanted: FontFace, own: FontFace): GlyphOutlineProvider {
  const isHeavier = wanted.weight >= 600 && wanted.weight - own.weight >= 200;
  const isSlanted = wanted.italic && !own.italic;
  if (!isHeavier && !isSlanted) return font;
  const restyled = (outline: readonly PathCommand[], size: number) => {
    const heavy = isHeavier ? emboldened(outline, size / 34) : outline;
    return isSlanted ? heavy.map((command) => mapPoints(command, ({ x, y }) => ({ x: x - y / 4, y }))) : heavy;
  };
  return {
    ...font,
    outline(glyph, size) {
      const outline = font.outline(glyph, size);
      return outline && restyled(outline, size);
    },
  };
}
