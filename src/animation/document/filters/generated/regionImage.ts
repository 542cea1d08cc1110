import { escapeMarkup } from '../../drawing/markup';
import type { FilterRegion } from '../EffectFilter';
import { svg } from '../extended/extendedMarkup';
import { filterAlphaEpilogue, filterBasePrologue, filterMerge } from '../filterBlocks';

/** A rectangle as large as the region, filled with one paint. */
export function regionImage({ width, height }: FilterRegion, id: string, paintId: string): string {
  return svg`<rect id="${id}-ae" width="${width}" height="${height}" fill="url(#${paintId})"/>`;
}

/**
 * Draws the effect's own picture over the whole region. It is a file within the address, since browsers don't agree about elements of the page here:
 * Firefox leaves them out, WebKit draws them in another scale, and none moves pixels by them.
 */
export function drawnImage({ width, height }: FilterRegion, picture: string, result?: string): string {
  const size = svg`width="${width}" height="${height}" viewBox="${[0, 0, width, height]}" preserveAspectRatio="none"`;
  const file = `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${picture}</svg>`;
  const address = `data:image/svg+xml,${escapeMarkup(file).replaceAll('#', '%23')}`;
  return `<feImage href="${address}" preserveAspectRatio="none"${result ? ` result="${result}"` : ''}/>`;
}

/** All primitives of an effect that lays its own picture over the layer, in the layer's shape. */
export function imageOverLayer(region: FilterRegion, picture: string, result: string): string {
  return filterBasePrologue + drawnImage(region, picture, result) + filterMerge(['base', result]) + filterAlphaEpilogue;
}
