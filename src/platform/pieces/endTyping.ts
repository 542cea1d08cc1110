import type { KeyboardEvent } from 'react';

/** Takes what was typed and gives the shortcuts back to the page. The focus stays on the field's row, so that Tab goes on from there. */
export function endTyping(input: HTMLElement): void {
  const row = input.closest<HTMLElement>('label[tabindex]');
  if (row) row.focus({ preventScroll: true });
  else input.blur();
}

/** For such a row: from it, Tab leads past its own field, and Enter puts a phone's keyboard away from what was found. */
export const rowOfField = {
  tabIndex: -1,
  onKeyDown({ key, shiftKey, target, currentTarget }: KeyboardEvent<HTMLLabelElement>) {
    if (key === 'Tab' && !shiftKey && target === currentTarget) currentTarget.querySelector('input')?.focus();
    const isSearch = target instanceof HTMLInputElement && target.type === 'search';
    if (key === 'Enter' && isSearch && matchMedia('(pointer: coarse)').matches) endTyping(target);
  },
};
