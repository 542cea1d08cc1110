import type { FocusEvent, MouseEvent } from 'react';

/**
 * For an input, or its label, whose text people mostly replace as a whole: entering it selects everything. A later press puts the caret
 * where it points, and a selection that was drawn stays.
 */
export const selectOnEntry = {
  onMouseDown({ target }: MouseEvent) {
    pressed = target === document.activeElement ? null : target;
  },
  onFocus({ target }: FocusEvent) {
    if (target instanceof HTMLInputElement && !isHandingOver) target.select();
  },
  /** Browsers put the caret between the letters after they gave the focus. */
  onMouseUp({ target }: MouseEvent) {
    if (target !== pressed || !(target instanceof HTMLInputElement)) return;
    if (target.selectionStart === target.selectionEnd) target.select();
  },
};

let pressed: EventTarget | null = null;
let isHandingOver = false;

/** Has a field hand over what is being typed, as if it were left. Whoever types there goes on behind it. */
export function handOverTyped(field: HTMLElement): void {
  isHandingOver = true;
  field.blur();
  field.focus({ preventScroll: true });
  isHandingOver = false;
}
