/** `Element.checkVisibility`: whether the element has a place in the page, and with `visibilityProperty` also shows there. */
export function checkVisibility(this: Element, { visibilityProperty = false }: CheckVisibilityOptions = {}): boolean {
  if (!this.getClientRects().length) return false;
  return !visibilityProperty || getComputedStyle(this).visibility === 'visible';
}
