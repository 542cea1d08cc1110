import type { FilterRegion } from './EffectFilter';

/** A mask over `box`, the region as attributes, filled with one paint: the layer shows where that is white. */
export function paintedMask(id: string, box: string, paint: string): string {
  return regionMask(id, box, `<rect ${box} fill="${paint}"/>`);
}

/** A mask over `box`, the region as attributes: the layer shows where the content is white. */
export function regionMask(id: string, box: string, content: string): string {
  return `<mask id="${id}" maskUnits="userSpaceOnUse" maskContentUnits="userSpaceOnUse" ${box}>${content}</mask>`;
}

/** The middle of the layer's bounds, in its own coordinates. */
export function boundsCenter({ bounds, boundsWidth, boundsHeight }: FilterRegion): [x: number, y: number] {
  return [bounds.minX + boundsWidth / 2, bounds.minY + boundsHeight / 2];
}
