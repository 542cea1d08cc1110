/** What a finger does when it is lifted means nothing: the click, if one comes before the next press, reaches nobody, nor does a double click. */
export function swallowClick(): void {
  const swallow = (click: MouseEvent) => {
    click.stopPropagation();
    click.preventDefault();
  };
  const types = ['click', 'dblclick'] as const;
  for (const type of types) addEventListener(type, swallow, { capture: true, once: true });
  const end = () => {
    for (const type of types) removeEventListener(type, swallow, true);
  };
  addEventListener('pointerdown', end, { capture: true, once: true });
}

/** A finger beside something that is open only closes that, and presses nothing there. */
export function swallowTouch(event: PointerEvent): void {
  if (event.pointerType !== 'touch') return;
  event.stopPropagation();
  swallowClick();
}
