import { type ChangeEvent, type FocusEvent, type KeyboardEvent, useRef, useState } from 'react';
import { isForInputMethod } from '#basics';
import { endTyping } from './endTyping';
import { keepTypedKeys } from './keepTypedKeys';
import { numberText } from './numberText';

/**
 * Lets people type a number and hands it over once, when they leave the field. Spread the result onto an input.
 * Only edited text counts: a field that was merely visited shows a few decimals and changes nothing. Nor does one that was emptied, unless
 * that means a number of its own, or `whenEmpty` says what else.
 */
export function useTypedNumber(
  value: number | null,
  onTyped: (typed: number) => void,
  whenEmpty: number | (() => void) = Number.NaN,
  decimals = 3,
) {
  const shown = value === null ? '' : numberText(value, decimals);
  /** What is being typed. */
  const [text, setText] = useState<string>();
  // What shows isn't being typed any more: others may change it.
  if (text === shown) setText(undefined);
  const isEdited = useRef(false);
  return {
    value: text ?? shown,
    onFocus({ target }: FocusEvent<HTMLInputElement>) {
      isEdited.current = false;
      // Newer than `shown` where the field has just handed something over.
      setText(target.value);
    },
    onChange({ target }: ChangeEvent<HTMLInputElement>) {
      isEdited.current = target.value !== shown;
      setText(target.value);
    },
    onBlur({ target }: FocusEvent<HTMLInputElement>) {
      setText(undefined);
      // What is no number reads as empty, too.
      if (!isEdited.current || target.validity.badInput) return;
      const typed = target.value.trim() ? Number(target.value) : whenEmpty;
      if (typeof typed === 'function') typed();
      else if (Number.isFinite(typed)) onTyped(typed);
    },
    onKeyDown(event: KeyboardEvent<HTMLInputElement>) {
      keepTypedKeys(event, shown);
      if (isForInputMethod(event.nativeEvent)) return;
      if (event.key === 'Escape') {
        // The field shows its value again before it is left.
        event.currentTarget.value = shown;
        isEdited.current = false;
      }
      if (event.key !== 'Enter' && event.key !== 'Escape') return;
      event.preventDefault();
      endTyping(event.currentTarget);
    },
  };
}
