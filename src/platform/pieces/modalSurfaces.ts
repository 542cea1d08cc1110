/** Every dialog, sheet and palette that keeps the rest of the page waiting; the last one is on top. */
export function modalSurfaces(): HTMLElement[] {
  return [...document.querySelectorAll<HTMLElement>('[role="dialog"][aria-modal="true"]')];
}

/** Whether the surface is the one that reacts to keys. */
export function isTopmostSurface(surface: HTMLElement | null): boolean {
  return surface !== null && modalSurfaces().at(-1) === surface;
}

/** Whether the page waits for an answer in a dialog, sheet or palette. One on top that holds what `inside` selects doesn't count. */
export function isModalOpen(inside?: string): boolean {
  const top = modalSurfaces().at(-1);
  return top !== undefined && !(inside && top.querySelector(inside));
}
