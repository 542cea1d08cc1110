/**
 * Safari tells of a pinch on a trackpad in events of its own, where other browsers send a wheel with Ctrl. Here it becomes such a wheel, too,
 * for everything that zooms. What nobody zooms leaves the pinch to the page.
 */
export function startPinchAsWheel(): void {
  // Fingers on a screen send these events as well, and are followed as pointers.
  if (navigator.maxTouchPoints) return;
  let scale = 1;
  function pinch(event: Event) {
    const { scale: next, clientX, clientY, target } = event as GestureEvent;
    const deltaY = event.type === 'gesturestart' ? 0 : -100 * Math.log(next / scale);
    scale = next;
    const wheel = new WheelEvent('wheel', {
      deltaY,
      clientX,
      clientY,
      ctrlKey: true,
      bubbles: true,
      cancelable: true,
    });
    if (!target?.dispatchEvent(wheel)) event.preventDefault();
  }
  for (const type of ['gesturestart', 'gesturechange']) document.addEventListener(type, pinch, { passive: false });
}

interface GestureEvent extends MouseEvent {
  /** The distance between the fingers, as a multiple of the first one. */
  scale: number;
}
