/** Everywhere that the pointer has been since its last event: browsers send one for each frame. */
export function pointerWay(event: PointerEvent): readonly PointerEvent[] {
  // Older Safari and pages without HTTPS know only where it is now.
  const way = event.getCoalescedEvents?.() ?? [];
  return way.length ? way : [event];
}
