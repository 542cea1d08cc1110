/*
 * Shows a number of a fill and turns typing into one edit. Focus begins the edit under the name in
 * `control`, typing stores the raw text and passes on values within the limits, and blur passes on
 * the final value and commits. While no text is stored for this control, the field shows `value`.
 */
import { useRef } from 'react';
import { useStore } from 'zustand';
import { clamp, isForInputMethod } from '#basics';
import { numberText, translate } from '#platform';
import { endTyping, keepTypedKeys, TextField } from '#platform/ui';
import type { FillEdits } from './createFillEdits';
import styles from './GradientEditor.module.css';

interface FillNumberFieldProps {
  edits: FillEdits;
  /** The name of its edits. */
  control: string;
  /** The source text of its name. */
  label: string;
  /** What shows of the name, also a source text. */
  caption?: string;
  unit: string;
  value: number;
  min: number;
  max: number;
  step?: number;
  onChange(value: number): void;
}

/** A number of a fill, which is tried out while it is typed. */
export function FillNumberField({
  edits,
  control,
  label,
  caption,
  value,
  min,
  max,
  step = 1,
  onChange,
  ...field
}: FillNumberFieldProps) {
  const text = useStore(edits.store, (state) => (state.control === control ? state.text : null));
  const untyped = useRef('');
  // Stands still during typing, although the tried values come back through `value`. So it keeps
  // the text from before the edit.
  if (text === null) untyped.current = numberText(value);
  return (
    <TextField
      {...field}
      className={styles.number}
      type="number"
      aria-label={translate(label)}
      {...(caption && { label: translate(caption) })}
      value={text ?? untyped.current}
      min={min}
      max={max}
      step={step}
      onFocus={() => edits.begin(control)}
      onChange={({ target }) => {
        edits.begin(control);
        edits.type(target.value);
        const typed = readNumber(target.value);
        // A number out of range waits for blur: with a maximum of 100, typing 250 changes nothing
        // until then, and blur makes it 100.
        if (typed !== undefined && typed >= min && typed <= max) onChange(typed);
      }}
      onBlur={({ target }) => {
        // Leaving it has calculated what was typed.
        const typed = text === null ? undefined : readNumber(target.value);
        // Must come before the commit, so that the clamped value still belongs to this edit.
        if (typed !== undefined) onChange(clamp(typed, min, max));
        edits.commit();
      }}
      onKeyDown={(event) => {
        keepTypedKeys(event, untyped.current);
        if (isForInputMethod(event.nativeEvent)) return;
        if (event.key === 'Enter' || event.key === 'Escape') endTyping(event.currentTarget);
      }}
    />
  );
}

function readNumber(text: string): number | undefined {
  const number = Number(text);
  // `Number` turns blank text into 0, so an emptied field has to be told apart here. Text such as
  // 100*2 gives NaN and also counts as no number.
  return text.trim() && Number.isFinite(number) ? number : undefined;
}
