import type { EffectFilters, FilterRegion } from '../EffectFilter';
import { filterMarkup, regionBox } from '../filterBlocks';
import { filterOpaqueArtwork } from './baseBlocks';

const svg = filterMarkup(5);

/** A soft band of light that crosses the layer. Its middle lies on the left edge at 0 % and on the right edge at 100 %. */
export const lightSweep: EffectFilters['light-sweep'] = {
  isNeutral: ({ numbers: { intensity, progress } }) => intensity <= 0 || progress <= -100 || progress >= 200,
  primitives: ({ numbers: { progress, width, intensity }, colors: { color } }, region) => {
    const bandWidth = Math.max(0.01, (region.boundsWidth * width) / 100);
    const place = bandPlace(region, progress, bandWidth);
    return (
      svg`<feFlood ${place} flood-color="${color}" flood-opacity="${intensity / 100}" result="band"/>` +
      // Without a box of its own the blur would end where the band ends, and leave its edges hard.
      svg`<feGaussianBlur in="band" stdDeviation="${0.28 * bandWidth}" ${regionBox(region, 5)} result="softBand"/>` +
      filterOpaqueArtwork +
      '<feBlend in="opaqueArtwork" in2="softBand" mode="screen"/>' +
      '<feComposite in2="SourceAlpha" operator="in"/>'
    );
  },
};

/** Before 0 % and after 100 % the band also runs out by its own reach: half its width and four deviations of its blur. */
function bandPlace({ bounds, boundsWidth, boundsHeight }: FilterRegion, progress: number, bandWidth: number): string {
  const beyond = Math.min(0, progress) + Math.max(0, progress - 100);
  const middle = bounds.minX + (boundsWidth * progress) / 100 + (1.62 * bandWidth * beyond) / 100;
  const height = boundsHeight + 2 * bandWidth;
  return svg`x="${middle - bandWidth / 2}" y="${bounds.minY - bandWidth}" width="${bandWidth}" height="${height}"`;
}
