/**
 * With Ctrl the wheel zooms a canvas. Beside it, it would enlarge the whole page, up to the arrangement for small windows. The keys still do
 * that. The answer ends it.
 */
export function keepPageScale(): () => void {
  const hold = (event: WheelEvent) => event.ctrlKey && event.preventDefault();
  const options = { passive: false };
  window.addEventListener('wheel', hold, options);
  return () => window.removeEventListener('wheel', hold);
}
