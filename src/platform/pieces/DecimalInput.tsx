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
import { isForInputMethod, plainSigns, typedNumber } from '#basics';
import { numberText } from './numberText';

/**
 * An input for numbers that reads a comma as it reads a point. The browser's own reads only the sign of its language, and makes 455 of "45,5"
 * elsewhere. Its value is always text with a point; limits, steps and what is wrong with a number are as in the browser's own. A calculation such
 * as "100+40" becomes its result when the field is left or Enter is pressed.
 */
export function DecimalInput({ min, max, step, onChange, onKeyDown, onBlur, ...rest }: ComponentProps<'input'>) {
  const input = useRef<HTMLInputElement>(null);
  const { value, required } = rest;
  const mayBeNegative = min === undefined || Number(min) < 0;

  useLayoutEffect(() => {
    if (!input.current?.form || input.current.type === 'number') return;
    input.current.setCustomValidity(browsersOwn({ min, max, step, required, value }).validationMessage);
  }, [min, max, step, required, value]);

  function takeText(event: ChangeEvent<HTMLInputElement>) {
    const { target } = event;
    // What an input method composes is its own until it ends.
    const isComposing = 'isComposing' in event.nativeEvent && event.nativeEvent.isComposing;
    const text = isComposing ? target.value : withPoint(target.value);
    if (text !== target.value) {
      const caret = (target.selectionStart ?? 0) + text.length - target.value.length;
      target.value = text;
      target.setSelectionRange(caret, caret);
    }
    onChange?.(event);
  }

  function takeComposed({ currentTarget }: CompositionEvent<HTMLInputElement>) {
    const text = withPoint(currentTarget.value);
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
    if (
      isComposing ||
      (key !== 'ArrowUp' && key !== 'ArrowDown') ||
      currentTarget.type === 'number' ||
      currentTarget.readOnly
    )
      return;
    event.preventDefault();
    calculate(currentTarget);
    const number = browsersOwn({ min, max, step: step === 'any' ? 1 : step, value: currentTarget.value });
    const steps = shiftKey ? 10 : 1;
    if (key === 'ArrowUp') number.stepUp(steps);
    else number.stepDown(steps);
    if (number.value !== currentTarget.value) replaceText(currentTarget, number.value);
  }

  // The decimal pad of some phones has no minus, which only the browser's own input offers there.
  if (mayBeNegative && matchMedia('(pointer: coarse)').matches)
    return (
      <input
        {...rest}
        min={min}
        max={max}
        step={step}
        onChange={onChange}
        onKeyDown={onKeyDown}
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
      inputMode="decimal"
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

function calculate(input: HTMLInputElement): void {
  const result = Number.isNaN(Number(input.value)) ? typedNumber(input.value) : Number.NaN;
  if (Number.isFinite(result)) replaceText(input, numberText(result, 6));
}

/** As if it had been typed. */
function replaceText(input: HTMLInputElement, text: string, selection: SelectionMode = 'select'): void {
  input.setRangeText(text, 0, input.value.length, selection);
  input.dispatchEvent(new Event('input', { bubbles: true }));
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
function withPoint(text: string): string {
  return plainSigns(text).replace(/[^\d.e+*/()-]/gi, '');
}

/** The browser's own input, never shown: it knows how to step and has words for what is wrong. */
function browsersOwn({ value, required, ...limits }: Pick<ComponentProps<'input'>, NumberAttribute>): HTMLInputElement {
  const input = document.createElement('input');
  input.type = 'number';
  input.required = required ?? false;
  for (const [name, limit] of Object.entries(limits)) if (limit !== undefined) input.setAttribute(name, String(limit));
  input.value = String(value);
  return input;
}

type NumberAttribute = 'min' | 'max' | 'step' | 'required' | 'value';
