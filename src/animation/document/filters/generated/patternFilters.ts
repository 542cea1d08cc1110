import type { EffectFilter, FilterRegion } from '../EffectFilter';
import { svg } from '../extended/extendedMarkup';
import { isZero } from '../isZero';
import { drawnImage, imageOverLayer, regionImage } from './regionImage';

/** Effects whose picture repeats one small cell. */
export const patternFilters: Record<string, EffectFilter> = {
  /**
   * A dot in each cell picks the layer's colour there, after a blur that makes it the colour of the cell as a whole, and grows into a block.
   * Browsers place and round all this differently. So every pixel then takes the colour from the middle of its cell.
   */
  mosaic: {
    isNeutral: ({ numbers }) => numbers.size <= 1,
    expandMargin: ({ numbers }) => Math.ceil(numbers.size),
    primitives({ numbers }, region, id) {
      const { cell, dot, gap } = mosaicCell(numbers.size);
      const outset = 4 + Math.ceil(numbers.size);
      const sample = `<rect x="${gap}" y="${gap}" width="${dot}" height="${dot}" fill="#ffffff"/>`;
      const ways = (['x', 'y'] as const).map((axis) => wayToDot(region, id, axis, region.margin - outset, cell));
      return (
        drawnImage(region, patternImage(region, id, 'mp', cell, sample, outset), 'mGrid') +
        hardenedGrid +
        svg`<feGaussianBlur in="SourceGraphic" stdDeviation="${cell / 5}"/>` +
        '<feComposite in2="mGrid" operator="in"/>' +
        `<feMorphology operator="dilate" radius="${gap + 1}" result="mBlocks"/>` +
        drawnImage(region, ways[0], 'mAcross') +
        drawnImage(region, ways[1]) +
        '<feBlend in2="mAcross" mode="screen" result="mWays"/>' +
        `<feDisplacementMap in="mBlocks" in2="mWays" scale="${cell}" xChannelSelector="R" yChannelSelector="G"/>`
      );
    },
  },
  scanlines: {
    isNeutral: isZero('opacity'),
    primitives({ numbers: { spacing, thickness, opacity }, colors }, region, id) {
      const cell = Math.max(2, spacing);
      const line = Math.max(0.5, (cell * thickness) / 100);
      const lines = patternImage(region, id, 'sl', cell, tile(0, 0, cell, line, colors.color, opacity));
      return imageOverLayer(region, lines, 'sl');
    },
  },
  grid: {
    isNeutral: isZero('opacity'),
    primitives({ numbers: { size, thickness, opacity }, colors: { color } }, region, id) {
      const cell = Math.max(4, size);
      const line = Math.min(cell, Math.max(1, thickness));
      const across = tile(0, 0, cell, line, color, opacity);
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
};

/** Dots that fall between screen pixels would be half transparent, and the whole layer with them, whenever it moves or is scaled. */
const hardenedGrid = '<feComponentTransfer result="mGrid"><feFuncA type="linear" slope="64"/></feComponentTransfer>';

function mosaicCell(size: number): { cell: number; dot: number; gap: number } {
  const cell = Math.max(2, Math.round(size));
  const dot = cell >= 4 && cell % 2 === 0 ? 2 : 1;
  return { cell, dot, gap: Math.floor((cell - dot) / 2) };
}

/** A picture for `feDisplacementMap`: how far each pixel is from the middle of its cell, in red for x and in green for y. */
function wayToDot(region: FilterRegion, id: string, axis: 'x' | 'y', start: number, cell: number): string {
  const [line, color] =
    axis === 'x'
      ? [svg`x1="${start}" y1="0" x2="${start + cell}" y2="0"`, '#ff0000']
      : [svg`x1="0" y1="${start}" x2="0" y2="${start + cell}"`, '#00ff00'];
  const stops = `<stop offset="0" stop-color="${color}"/><stop offset="1" stop-color="#000000"/>`;
  const gradient = `<linearGradient id="${id}-m${axis}" gradientUnits="userSpaceOnUse" ${line} spreadMethod="repeat">${stops}</linearGradient>`;
  return gradient + regionImage(region, id, `${id}-m${axis}`);
}

/** The first cell begins `outset` pixels outside the layer's bounds, however much room other effects need around it. */
function patternImage(
  region: FilterRegion,
  id: string,
  name: string,
  cell: number,
  content: string,
  outset = 4,
): string {
  const start = region.margin - outset;
  const corner = start === 0 ? '' : svg`x="${start}" y="${start}" `;
  const size = svg`width="${cell}" height="${cell}" patternUnits="userSpaceOnUse"`;
  const pattern = `<pattern id="${id}-${name}" ${corner}${size}>${content}</pattern>`;
  return pattern + regionImage(region, id, `${id}-${name}`);
}

function tile(x: number, y: number, width: number, height: number, color: string, opacity: number): string {
  return svg`<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${color}" fill-opacity="${opacity / 100}"/>`;
}
