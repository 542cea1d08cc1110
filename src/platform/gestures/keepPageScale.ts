/**
 * With Ctrl the wheel zooms a canvas. Beside it, it would enlarge the whole page, up to the arrangement for small windows. The keys still do
 * that. The answer ends it.
 */
export function keepPageScale(page: EventTarget = window): () => void {
  const hold = (event: Event) => (event as WheelEvent).ctrlKey && event.preventDefault();
  const options = { passive: false };
  page.addEventListener('wheel', hold, options);
  return () => page.removeEventListener('wheel', hold);
}
