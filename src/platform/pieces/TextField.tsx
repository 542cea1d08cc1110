import { type ComponentProps, type ReactNode, useId, useLayoutEffect, useRef } from 'react';
import { classNames } from './classNames';
import { DecimalInput, type DecimalInputProps } from './DecimalInput';
import { rowOfField } from './endTyping';
import { selectOnEntry } from './selectOnEntry';
import styles from './TextField.module.css';
import { useSteadyTyping } from './useSteadyTyping';

interface TextFieldProps extends DecimalInputProps {
  /** Stands at the left; a field without one needs an `aria-label`. */
  label?: string;
  unit?: string;
  icon?: ReactNode;
  /** For texts that people mostly replace as a whole, as they do numbers: entering the field selects all. */
  isReplaced?: boolean;
}

/** A line in which a value is typed. */
export function TextField({ label, unit, icon, className, isReplaced = false, ...rest }: TextFieldProps) {
  const isNumber = rest.type === 'number';
  const ownId = useId();
  const id = rest.id ?? ownId;
  const field = { ...rest, ...useSteadyTyping(rest), ...(isNumber && { id }) };
  const selects = isReplaced || isNumber;
  const row = useRef<HTMLLabelElement>(null);
  const entered = row.current?.contains(document.activeElement) ? document.activeElement : null;
  // What is typed stands in the field before it comes back as the value.
  const isOvertaken =
    selects && rest.value !== undefined && entered instanceof HTMLInputElement && entered.value !== String(rest.value);
  useLayoutEffect(() => {
    // Browsers forget the selection, and what is typed next would join the new value.
    if (isOvertaken && entered.type !== 'color') entered.select();
  });
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: both are inputs
    <label
      ref={row}
      className={classNames(styles.field, className)}
      // A press on its name is for the number, and not for a button before it. With a colour, it opens the picker.
      {...(isNumber && { htmlFor: id })}
      {...rowOfField}
      {...(selects && selectOnEntry)}
    >
      {icon}
      {label && <span className={styles.label}>{label}</span>}
      {isNumber ? <DecimalInput className={styles.input} {...field} /> : <input className={styles.input} {...field} />}
      {unit && <span className={styles.unit}>{unit}</span>}
    </label>
  );
}

interface TextAreaProps extends ComponentProps<'textarea'> {
  /** Stands above the text; an area without one needs an `aria-label`. */
  label?: string;
  /** Small print below, such as how much room is left. */
  note?: string;
}

/** Several lines of text. */
export function TextArea({ label, note, className, ...rest }: TextAreaProps) {
  const noteId = useId();
  const steady = useSteadyTyping(rest);
  return (
    <div className={className}>
      <label className={classNames(styles.field, styles.area)}>
        {label && <span className={styles.label}>{label}</span>}
        <textarea className={styles.input} {...(note && { 'aria-describedby': noteId })} {...rest} {...steady} />
      </label>
      {note && (
        <small id={noteId} className={styles.note}>
          {note}
        </small>
      )}
    </div>
  );
}
