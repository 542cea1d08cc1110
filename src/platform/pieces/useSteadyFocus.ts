import { type ComponentProps, type FocusEvent, type MouseEvent, useState } from 'react';

/**
 * Lets a button keep the focus while it can't be pressed. A disabled one would lose it, and whoever works by keyboard would start again
 * at the top of the page. Spread the result onto the button.
 */
export function useSteadyFocus(isOff: boolean, { onClick, onFocus, onBlur }: ComponentProps<'button'>) {
  const [hasFocus, setHasFocus] = useState(false);
  return {
    disabled: isOff && !hasFocus,
    ...(isOff && hasFocus && { 'aria-disabled': true }),
    onFocus(event: FocusEvent<HTMLButtonElement>) {
      setHasFocus(true);
      onFocus?.(event);
    },
    onBlur(event: FocusEvent<HTMLButtonElement>) {
      setHasFocus(false);
      onBlur?.(event);
    },
    onClick(event: MouseEvent<HTMLButtonElement>) {
      // Also keeps its form from being sent.
      if (isOff) event.preventDefault();
      else onClick?.(event);
    },
  };
}
