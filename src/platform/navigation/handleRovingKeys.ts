/** What the arrow keys need of a key press, the page's own or React's. */
type KeyPress = Pick<KeyboardEvent, 'key' | 'preventDefault' | 'stopPropagation'>;

/** Moves the focus along a bar with the arrow keys, Home and End, past disabled items and around its ends. Other keys pass on. */
export function handleRovingKeys(
  event: KeyPress,
  index: number,
  buttons: ArrayLike<HTMLElement | null>,
  items: readonly { disabled?: boolean }[],
): void {
  const enabled = items.flatMap(({ disabled }, k) => (disabled ? [] : k));
  const next = {
    ArrowRight: enabled.find((k) => k > index) ?? enabled[0],
    ArrowLeft: enabled.findLast((k) => k < index) ?? enabled.at(-1),
    Home: enabled[0],
    End: enabled.at(-1),
  }[event.key];
  if (next === undefined) return;
  event.preventDefault();
  event.stopPropagation();
  buttons[next]?.focus({ preventScroll: true });
}
