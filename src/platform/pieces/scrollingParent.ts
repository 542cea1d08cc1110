/** What scrolls when the element does; the window's own scrolling element at last. */
export function scrollingParent(element: Element): Element | null {
  let parent = element.parentElement;
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement;
  return parent ?? document.scrollingElement;
}
