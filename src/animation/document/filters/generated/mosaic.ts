import { filterDisplacement } from '../displacement';
import type { EffectFilters, FilterRegion } from '../EffectFilter';
import { svg } from '../extended/extendedMarkup';
import { drawnImage, regionImage } from './regionImage';

/**
 * A dot in the middle of each cell picks the layer's colour there, after a blur that makes it the colour of the whole cell, and grows into a block.
 * Browsers place and round all this differently, so every pixel then takes the colour from half way to the middle of its cell;
 * Firefox goes further on stretched layers.
 */
export const mosaic: EffectFilters['mosaic'] = {
  isNeutral: ({ numbers }) => numbers.size <= 1,
  expandMargin: ({ numbers }) => Math.ceil(numbers.size),
  seesPixel: true,
  primitives({ numbers }, region, id) {
    const width = cellSide(region.boundsWidth, numbers.size, region.pixel[0]);
    const height = cellSide(region.boundsHeight, numbers.size, region.pixel[1]);
    const longest = Math.max(width, height);
    return (
      drawnImage(region, dots(region, id, width, height)) +
      // Dots that fall between screen pixels would be half transparent, and the whole layer with them, whenever it moves or is scaled.
      '<feComponentTransfer result="mDots"><feFuncA type="linear" slope="64"/></feComponentTransfer>' +
      svg`<feGaussianBlur in="SourceGraphic" stdDeviation="${[width / 5, height / 5]}"/>` +
      '<feComposite in2="mDots" operator="in"/>' +
      svg`<feMorphology operator="dilate" radius="${[width / 2, height / 2]}" result="mBlocks"/>` +
      drawnImage(region, wayToMiddle(region, id, 'x', width, longest), 'mAcross') +
      drawnImage(region, wayToMiddle(region, id, 'y', height, longest)) +
      '<feBlend in2="mAcross" mode="screen" result="mWays"/>' +
      filterDisplacement('mWays', longest / 2, region, { source: 'mBlocks' })
    );
  },
};

/** Whole cells fill the layer, so that its edges stay as they are. Each has room for a dot that the picture can show. */
function cellSide(side: number, size: number, pixel: number): number {
  return side / Math.max(1, Math.round(side / Math.max(2, size, 4 / pixel)));
}

function dots(region: FilterRegion, id: string, width: number, height: number): string {
  const dot = Math.min(width, height) < 4 ? 1 : 2;
  const [dotWidth, dotHeight] = region.pixel.map((length) => Math.max(dot, 1 / length));
  const place = svg`x="${region.margin}" y="${region.margin}" width="${width}" height="${height}" patternUnits="userSpaceOnUse"`;
  const rect = svg`<rect x="${(width - dotWidth) / 2}" y="${(height - dotHeight) / 2}" width="${dotWidth}" height="${dotHeight}" fill="#ffffff"/>`;
  return `<pattern id="${id}-mp" ${place}>${rect}</pattern>${regionImage(region, id, `${id}-mp`)}`;
}

/** How far each pixel lies from the middle of its cell, as a share of `longest`: in red for x, in green for y. */
function wayToMiddle(region: FilterRegion, id: string, axis: 'x' | 'y', side: number, longest: number): string {
  const [start, end] = [region.margin, region.margin + side];
  const line =
    axis === 'x' ? svg`x1="${start}" y1="0" x2="${end}" y2="0"` : svg`x1="0" y1="${start}" x2="0" y2="${end}"`;
  const stops = [1, -1].map((sign, k) => {
    const share = Math.round(127.5 + (sign * 127.5 * side) / longest);
    return svg`<stop offset="${k}" stop-color="${axis === 'x' ? `rgb(${share},0,0)` : `rgb(0,${share},0)`}"/>`;
  });
  const gradient = `<linearGradient id="${id}-m${axis}" gradientUnits="userSpaceOnUse" ${line} spreadMethod="repeat">${stops.join('')}</linearGradient>`;
  return gradient + regionImage(region, id, `${id}-m${axis}`);
}
