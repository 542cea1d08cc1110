import type { ReactNode } from 'react';
import { translate } from '#app';
import { classNames, TextField } from '#app/ui';
import styles from './NumberField.module.css';
import { useTypedNumber } from './useTypedNumber';

/** What every field for a number takes. */
export interface NumberFieldProps {
  value: number;
  min?: number;
  max?: number;
  /** What an arrow key adds; 1 when absent. */
  step?: number;
  disabled?: boolean;
  /** Stands in the field at the left, in the current language. */
  caption?: string;
  /** Stands behind the number. */
  unit?: string;
  icon?: ReactNode;
  className?: string;
}

interface NamedNumberFieldProps extends NumberFieldProps {
  /** The source text of its name, for people who don't see where it stands. */
  label?: string;
  id?: string;
  onStart?(): void;
  onTyped(value: number): void;
}

/** A line in which a number is typed. What a typed number means is up to its owner. */
export function NumberField({
  value,
  step = 1,
  caption,
  className,
  label,
  onStart,
  onTyped,
  ...rest
}: NamedNumberFieldProps) {
  const { onFocus, ...typing } = useTypedNumber(value, onTyped);
  return (
    <TextField
      type="number"
      // The decimal pad of some phones has no minus.
      inputMode={rest.min !== undefined && rest.min >= 0 ? 'decimal' : undefined}
      step={step}
      className={classNames(styles.field, className)}
      {...(caption && { label: caption })}
      {...(label && { 'aria-label': translate(label) })}
      {...typing}
      onFocus={() => {
        onFocus();
        onStart?.();
      }}
      {...rest}
    />
  );
}
