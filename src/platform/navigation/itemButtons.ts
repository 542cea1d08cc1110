/** The buttons of a bar's items, in their order. */
export function itemButtons(bar: HTMLElement): HTMLButtonElement[] {
  return [...bar.querySelectorAll<HTMLButtonElement>('button[data-item-id]')];
}
