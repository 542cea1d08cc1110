/** Whether the user can see the element as a button: big enough, in the window, and not cut off or made invisible by what is around it. */
export function isOnScreen(element: HTMLElement): boolean {
  const box = element.getBoundingClientRect();
  const isInWindow = box.right > 0 && box.bottom > 0 && box.left < innerWidth && box.top < innerHeight;
  if (box.width < 20 || box.height < 20 || !isInWindow || !isDisplayed(element)) return false;
  for (let around = element.parentElement; around && around !== document.body; around = around.parentElement)
    if (hides(around, box)) return false;
  return true;
}

export function isDisplayed(element: HTMLElement): boolean {
  return element.getClientRects().length > 0 && getComputedStyle(element).visibility === 'visible';
}

/** A pixel may stick out: borders and broken sizes do. */
function hides(element: HTMLElement, box: DOMRect): boolean {
  const { opacity, overflowX, overflowY } = getComputedStyle(element);
  if (opacity === '0') return true;
  const { left, right, top, bottom } = element.getBoundingClientRect();
  const cutsX = overflowX !== 'visible' && (box.left < left - 1 || box.right > right + 1);
  const cutsY = overflowY !== 'visible' && (box.top < top - 1 || box.bottom > bottom + 1);
  return cutsX || cutsY;
}
