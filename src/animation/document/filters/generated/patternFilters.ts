/*
 * Writes SVG markup that lays a repeated scanline, grid or checkerboard picture over a layer. Each
 * effect raises its size to a workable minimum, draws one cell from `tile` rectangles and hands it
 * to `patternImage`, which repeats the cell over the whole region. `imageOverLayer` then puts the
 * picture over the layer, in the layer's shape.
 */
import { clamp } from '#basics';
import type { EffectFilters, FilterRegion } from '../EffectFilter';
import { svg } from '../extended/extendedMarkup';
import { isZero } from '../isZero';
import { imageOverLayer, regionImage } from './regionImage';

/** Effects whose picture repeats one small cell. */
export const patternFilters = {
  scanlines: {
    isNeutral: isZero('opacity'),
    primitives({ numbers: { spacing, thickness, opacity }, colors }, region, id) {
      const cell = Math.max(2, spacing);
      // Thickness is a percentage of the cell here: spacing 8 and thickness 25 give a line of 2.
      // The floor of 0.5 keeps a thin line from vanishing.
      const line = Math.max(0.5, (cell * thickness) / 100);
      const lines = patternImage(region, id, 'sl', cell, tile(0, 0, cell, line, colors.color, opacity));
      return imageOverLayer(region, lines, 'sl');
    },
  },
  grid: {
    isNeutral: isZero('opacity'),
    primitives({ numbers: { size, thickness, opacity }, colors: { color } }, region, id) {
      const cell = Math.max(4, size);
      const line = clamp(thickness, 1, cell);
      const across = tile(0, 0, cell, line, color, opacity);
      // The upright bar begins below the horizontal one, so their shared corner isn't painted
      // twice and doesn't look denser at partial opacity.
      const down = tile(0, line, line, cell - line, color, opacity);
      return imageOverLayer(region, patternImage(region, id, 'gp', cell, across + down), 'genPat');
    },
  },
  checkerboard: {
    isNeutral: isZero('opacity'),
    primitives({ numbers: { size, opacity }, colors: { color1, color2 } }, region, id) {
      const side = Math.max(4, size);
      const squares = [
        tile(0, 0, side, side, color1, opacity),
        tile(side, side, side, side, color1, opacity),
        tile(side, 0, side, side, color2, opacity),
        tile(0, side, side, side, color2, opacity),
      ];
      return imageOverLayer(region, patternImage(region, id, 'cb', 2 * side, squares.join('')), 'genPat');
    },
  },
} satisfies Partial<EffectFilters>;

/** The first cell begins four pixels outside the layer's bounds, however much room other effects need around it. */
function patternImage(region: FilterRegion, id: string, name: string, cell: number, content: string): string {
  // The picture's origin is the region's corner, so the layer's bounds begin at `margin` on both
  // axes. A margin of 64 gives 60; a margin of 4 gives 0, the default of `x` and `y`, which are
  // then left out.
  const start = region.margin - 4;
  const corner = start === 0 ? '' : svg`x="${start}" y="${start}" `;
  const size = svg`width="${cell}" height="${cell}" patternUnits="userSpaceOnUse"`;
  const pattern = `<pattern id="${id}-${name}" ${corner}${size}>${content}</pattern>`;
  return pattern + regionImage(region, id, `${id}-${name}`);
}

function tile(x: number, y: number, width: number, height: number, color: string, opacity: number): string {
  return svg`<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${color}" fill-opacity="${opacity / 100}"/>`;
}
