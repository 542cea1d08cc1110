import {
  type ChangeEvent,
  type ComponentProps,
  type CompositionEvent,
  type FocusEvent,
  type InputEvent,
  type KeyboardEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { clamp, isForInputMethod, plainSigns, typedNumber } from '#basics';
import { numberText } from './numberText';
import { replaceText } from './replaceText';

export interface DecimalInputProps extends ComponentProps<'input'> {
  /** An arrow key has put another number into the field. */
  onStep?(stepped: number): void;
  /** Keeps the sign of percent, which means 100 % = 100 otherwise. */
  keepsPercent?: boolean;
}

/**
 * An input for numbers that reads a comma as it reads a point. The browser's own reads only the sign of its language, and makes 455 of "45,5"
 * elsewhere. Its value is always text with a point; limits, steps and what is wrong with a number are as in the browser's own. A calculation such
 * as "100+40" becomes its result when the field is left or Enter is pressed.
 */
export function DecimalInput({
  min,
  max,
  step,
  onChange,
  onKeyDown,
  onBlur,
  onStep,
  keepsPercent = false,
  ...rest
}: DecimalInputProps) {
  const input = useRef<HTMLInputElement>(null);
  const { value, required } = rest;
  const mayBeNegative = min === undefined || Number(min) < 0;
  const readable = (text: string) => withPoint(text, keepsPercent);

  useLayoutEffect(() => {
    if (!input.current?.form || input.current.type === 'number') return;
    input.current.setCustomValidity(browsersOwn({ min, max, step, required, value }).validationMessage);
  }, [min, max, step, required, value]);

  function takeText(event: ChangeEvent<HTMLInputElement>) {
    const { target } = event;
    // What an input method composes is its own until it ends.
    const isComposing = 'isComposing' in event.nativeEvent && event.nativeEvent.isComposing;
    const text = isComposing ? target.value : readable(target.value);
    if (text !== target.value) {
      const caret = (target.selectionStart ?? 0) + text.length - target.value.length;
      target.value = text;
      target.setSelectionRange(caret, caret);
    }
    onChange?.(event);
  }

  function takeComposed({ currentTarget }: CompositionEvent<HTMLInputElement>) {
    const text = readable(currentTarget.value);
    if (text !== currentTarget.value) replaceText(currentTarget, text, 'end');
  }

  function calculateAndLeave(event: FocusEvent<HTMLInputElement>) {
    calculate(event.currentTarget);
    onBlur?.(event);
  }

  function takeKey(event: KeyboardEvent<HTMLInputElement>) {
    const { currentTarget, key, shiftKey } = event;
    const isComposing = isForInputMethod(event.nativeEvent);
    if (key === 'Enter' && !isComposing) calculate(currentTarget);
    onKeyDown?.(event);
    if (isComposing || (key !== 'ArrowUp' && key !== 'ArrowDown') || currentTarget.readOnly) return;
    event.preventDefault();
    // Where each number takes a while to show, a held key would go on for long after it was let go.
    if (event.repeat && performance.now() - event.nativeEvent.timeStamp > latestMs) return;
    calculate(currentTarget);
    const { value } = currentTarget;
    // There is nothing to count from, such as where layers differ.
    if (!value.trim() || !Number.isFinite(Number(value))) return;
    const steps = (shiftKey ? 10 : 1) * (key === 'ArrowUp' ? 1 : -1);
    const next = stepped(Number(value), Number(step) || 1, steps);
    const text = numberText(clamp(next, Number(min ?? -Infinity), Number(max ?? Infinity)));
    if (text === value) return;
    replaceText(currentTarget, text);
    onStep?.(Number(text));
  }

  // The decimal pad of some phones has no minus, which only the browser's own input offers there.
  if (mayBeNegative && !keepsPercent && matchMedia('(pointer: coarse)').matches)
    return (
      <input
        {...rest}
        min={min}
        max={max}
        step={step}
        onChange={onChange}
        onKeyDown={takeKey}
        onBlur={onBlur}
        type="number"
        onBeforeInput={insertPoint}
      />
    );
  return (
    <input
      {...rest}
      ref={input}
      type="text"
      // No pad for numbers has the sign of percent.
      inputMode={keepsPercent ? 'text' : 'decimal'}
      autoComplete="off"
      role="spinbutton"
      {...(value !== '' && Number.isFinite(Number(value)) && { 'aria-valuenow': Number(value) })}
      {...(min !== undefined && { 'aria-valuemin': Number(min) })}
      {...(max !== undefined && { 'aria-valuemax': Number(max) })}
      onChange={takeText}
      onCompositionEnd={takeComposed}
      onKeyDown={takeKey}
      onBlur={calculateAndLeave}
    />
  );
}

/** How late a held key may come. */
const latestMs = 100;

function calculate(input: HTMLInputElement): void {
  const result = Number.isNaN(Number(input.value)) ? typedNumber(input.value) : Number.NaN;
  if (Number.isFinite(result)) replaceText(input, numberText(result, 6));
}

/** The steps count from 0, also where a field's lower limit is 0.1. What lies between two of them goes to the next. */
function stepped(value: number, step: number, steps: number): number {
  const place = value / step;
  const nearest = Math.round(place);
  // The field shows no more than some decimals of 1 / 30.
  if (Math.abs(nearest * step - value) < 0.001) return (nearest + steps) * step;
  return (steps > 0 ? Math.floor(place) : Math.ceil(place)) * step + steps * step;
}

/** The browser's own input takes a comma only in some languages, and a point in all. */
function insertPoint(event: InputEvent<HTMLInputElement>): void {
  const text = plainSigns(event.data ?? '');
  if (text === (event.data ?? '')) return;
  event.preventDefault();
  // Such inputs let nobody else change a part of their text.
  document.execCommand('insertText', false, withPoint(text));
}

/** Whatever no number has is left out, as the browser's own inputs do. Signs that calculate stay: without them, "100/2" would be 1002. */
function withPoint(text: string, keepsPercent = false): string {
  return plainSigns(text).replace(keepsPercent ? /[^\d.e+*/()%-]/gi : /[^\d.e+*/()-]/gi, '');
}

/** The browser's own input, never shown: it has words for what is wrong. */
function browsersOwn({ value, required, ...limits }: Pick<ComponentProps<'input'>, NumberAttribute>): HTMLInputElement {
  const input = document.createElement('input');
  input.type = 'number';
  input.required = required ?? false;
  for (const [name, limit] of Object.entries(limits)) if (limit !== undefined) input.setAttribute(name, String(limit));
  input.value = String(value);
  return input;
}

type NumberAttribute = 'min' | 'max' | 'step' | 'required' | 'value';
