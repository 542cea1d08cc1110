import { type FocusEvent, type FocusEventHandler, useState } from 'react';

interface Typing<Field> {
  disabled?: boolean | undefined;
  readOnly?: boolean | undefined;
  onFocus?: FocusEventHandler<Field> | undefined;
  onBlur?: FocusEventHandler<Field> | undefined;
}

/** Lets a field keep the focus while nothing can be typed in it, as while its text is being sent. Spread the result onto the field. */
export function useSteadyTyping<Field>({ disabled = false, readOnly = false, onFocus, onBlur }: Typing<Field>) {
  const [hasFocus, setHasFocus] = useState(false);
  return {
    disabled: disabled && !hasFocus,
    readOnly: readOnly || disabled,
    onFocus(event: FocusEvent<Field>) {
      setHasFocus(true);
      onFocus?.(event);
    },
    onBlur(event: FocusEvent<Field>) {
      setHasFocus(false);
      onBlur?.(event);
    },
  };
}
