import type { ReactNode } from 'react';
import { clamp } from '#basics';
import { classNames } from './classNames';
import styles from './NumberField.module.css';
import { TextField } from './TextField';
import { useTypedNumber } from './useTypedNumber';

interface NumberFieldProps {
  /** Its name. A field without one has an `id`, to which its label points. */
  label?: string;
  id?: string;
  /** null where there is no number, or where there are several. */
  value: number | null;
  min?: number;
  max?: number;
  /** What an arrow key adds; 1 when absent. */
  step?: number;
  /** How many decimals the shown number has; 3 when absent. */
  decimals?: number;
  /** What an emptied field means, or what it does; when absent, it goes back to its value. */
  whenEmpty?: number | (() => void);
  disabled?: boolean;
  /** Stands in the field at the left, in the current language. */
  caption?: string;
  /** Stands behind the number. */
  unit?: string;
  placeholder?: string;
  icon?: ReactNode;
  className?: string;
  /** The field has got the focus, and somebody may begin to type. */
  onStart?(): void;
  /** Another number was typed; it lies within the limits. */
  onCommit(value: number): void;
  /**
   * Takes back all that was committed since the field got the focus, for Escape. With it, arrow keys commit each of their numbers at once, and not only
   * when the field is left.
   */
  onTakeBack?(): void;
  /** For a length of which percent are shares of something else: somebody has typed some. Gets the number that follows from the whole. */
  onShare?(numberOf: (whole: number) => number): void;
}

/** A line in which a number is typed. */
export function NumberField({
  value,
  step = 1,
  caption,
  className,
  label,
  whenEmpty,
  decimals,
  onStart,
  onCommit,
  onTakeBack,
  onShare,
  ...rest
}: NumberFieldProps) {
  const { min = Number.NEGATIVE_INFINITY, max = Number.POSITIVE_INFINITY } = rest;
  const { onFocus, ...typing } = useTypedNumber(value, {
    decimals,
    whenEmpty,
    onTyped(typed) {
      const next = clamp(typed, min, max);
      if (value === null || Math.abs(next - value) > leastChange) onCommit(next);
    },
    ...(onTakeBack && { onStep: onCommit, onTakeBack }),
    ...(onShare && { onShare: (numberOf) => onShare((whole) => clamp(numberOf(whole), min, max)) }),
  });
  return (
    <TextField
      type="number"
      step={step}
      className={classNames(styles.field, className)}
      {...(caption && { label: caption })}
      {...(label && { 'aria-label': label })}
      {...typing}
      {...(onShare && { keepsPercent: true })}
      onFocus={(event) => {
        onFocus(event);
        onStart?.();
      }}
      {...rest}
    />
  );
}

/** A value that was computed, such as a scale in percent, differs from the typed one in its last digits. */
const leastChange = 1e-8;
