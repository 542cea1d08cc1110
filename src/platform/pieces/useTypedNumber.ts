import { type ChangeEvent, type FocusEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { isForInputMethod, typedNumber } from '#basics';
import { endTyping } from './endTyping';
import { keepTypedKeys } from './keepTypedKeys';
import { numberText } from './numberText';

interface TypedNumber {
  /** How many decimals show. */
  decimals?: number | undefined;
  /** What an emptied field means, or what it does. */
  whenEmpty?: number | (() => void) | undefined;
  /** Another number was typed, and the field left. */
  onTyped(typed: number): void;
  /** Gets each number that an arrow key makes, at once. */
  onStep?: ((stepped: number) => void) | undefined;
  /** Escape: what came by `onStep` since the field was entered isn't wanted. */
  onTakeBack?: (() => void) | undefined;
  /** For percent of something that others know: gets the number that follows from it. */
  onShare?: ((numberOf: (whole: number) => number) => void) | undefined;
}

/**
 * Lets people type a number and hands it over once, when they leave the field. Spread the result onto an input.
 * Only edited text counts: a field that was merely visited shows a few decimals and changes nothing. Nor does one that was emptied, unless
 * that means a number of its own, or `whenEmpty` says what else.
 */
export function useTypedNumber(
  value: number | null,
  { decimals = 3, whenEmpty = Number.NaN, onTyped, onStep, onTakeBack, onShare }: TypedNumber,
) {
  const shown = value === null ? '' : numberText(value, decimals);
  /** What is being typed. Behind an arrow key it is what the value has become, until that shows in the place of `former`. */
  const [typing, setTyping] = useState<{ text: string; former?: string }>();
  const { text, former } = typing ?? {};
  // What shows isn't being typed any more: others may change it.
  if (text === shown || (former ?? shown) !== shown) setTyping(undefined);
  useEffect(() => {
    if (typing?.former === undefined) return;
    // Some numbers are refused, such as an end before the start.
    const refusal = setTimeout(() => setTyping(undefined), refusalMs);
    return () => clearTimeout(refusal);
  }, [typing]);
  const untyped = former === undefined ? shown : (text ?? shown);
  const isEdited = useRef(false);
  const isStepped = useRef(false);
  return {
    value: text ?? shown,
    onFocus({ target }: FocusEvent<HTMLInputElement>) {
      isEdited.current = false;
      isStepped.current = false;
      // Newer than `shown` where the field has just handed something over.
      setTyping({ text: target.value });
    },
    onChange({ target }: ChangeEvent<HTMLInputElement>) {
      isEdited.current = target.value !== untyped;
      setTyping({ text: target.value });
    },
    ...(onStep && {
      onStep(stepped: number) {
        isEdited.current = false;
        isStepped.current = true;
        setTyping((now) => now && { ...now, former: shown });
        onStep(stepped);
      },
    }),
    onBlur({ target }: FocusEvent<HTMLInputElement>) {
      setTyping(undefined);
      // What is no number reads as empty, too.
      if (!isEdited.current || target.validity.badInput) return;
      const { value: left } = target;
      const typed = left.trim() ? Number(left) : whenEmpty;
      if (typeof typed === 'function') typed();
      else if (Number.isFinite(typed)) onTyped(typed);
      else if (Number.isFinite(typedNumber(left, 1))) onShare?.((whole) => typedNumber(left, whole));
    },
    onKeyDown(event: KeyboardEvent<HTMLInputElement>) {
      keepTypedKeys(event, untyped);
      if (isForInputMethod(event.nativeEvent)) return;
      if (event.key === 'Escape') {
        // The field shows its value again before it is left.
        event.currentTarget.value = shown;
        isEdited.current = false;
        if (isStepped.current) onTakeBack?.();
      }
      if (event.key !== 'Enter' && event.key !== 'Escape') return;
      event.preventDefault();
      endTyping(event.currentTarget);
    },
  };
}

/** An owner who is slow to show the new value has done so by then. */
const refusalMs = 250;
