import type { FilterRegion } from '../EffectFilter';
import { svg } from '../extended/extendedMarkup';
import { filterAlphaEpilogue, filterBasePrologue, filterMerge } from '../filterBlocks';

/** A picture as large as the region, filled with one paint, for `drawnImage` to draw. */
export function regionImage({ width, height }: FilterRegion, id: string, paintId: string): string {
  return svg`<rect id="${id}-ae" width="${width}" height="${height}" fill="url(#${paintId})"/>`;
}

/** Draws the effect's own picture over the whole region. */
export function drawnImage(id: string, result?: string): string {
  return `<feImage href="#${id}-ae" preserveAspectRatio="none"${result ? ` result="${result}"` : ''}/>`;
}

/** All primitives of an effect that lays its own picture over the layer, in the layer's shape. */
export function imageOverLayer(id: string, result: string): string {
  return filterBasePrologue + drawnImage(id, result) + filterMerge(['base', result]) + filterAlphaEpilogue;
}
