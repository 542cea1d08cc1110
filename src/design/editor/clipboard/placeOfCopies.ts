import { type DesignNode, maskGroups } from '#design/scene';

/**
 * Among which of their `siblings` the copies of some come: right above these. The copy of a masked photo comes above all that the first mask cuts, or it
 * would cut the rest of that.
 */
export function placeOfCopies(siblings: readonly DesignNode[], copied: readonly DesignNode[]): number {
  const inOrder = siblings.filter((each) => copied.includes(each));
  const top = siblings.indexOf(inOrder[inOrder.length - 1]);
  const isMasked = maskGroups(inOrder).some(({ masks, content }) => masks.length && content.length);
  const next = siblings.findIndex((each, k) => k > top && (!isMasked || (each.isMask && each.visible)));
  return next < 0 ? siblings.length : next;
}
