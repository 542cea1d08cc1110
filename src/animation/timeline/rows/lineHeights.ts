import type { LineHeights } from './timelineLines';

/** Pixels; fingers need 44 of them, and a phone has no room for headings. */
export function lineHeightsFor(isTouch: boolean, isNarrow: boolean): LineHeights {
  return isTouch ? { layer: 44, group: isNarrow ? 0 : 44, property: 44 } : { layer: 36, group: 25, property: 36 };
}
