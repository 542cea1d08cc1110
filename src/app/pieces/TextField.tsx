import type { ComponentProps, ReactNode } from 'react';
import { classNames } from './classNames';
import styles from './TextField.module.css';

interface TextFieldProps extends ComponentProps<'input'> {
  /** Stands at the left; a field without one needs an `aria-label`. */
  label?: string;
  unit?: string;
  icon?: ReactNode;
}

/** A line in which a value is typed. */
export function TextField({ label, unit, icon, className, ...rest }: TextFieldProps) {
  return (
    <label className={classNames(styles.field, className)}>
      {icon}
      {label && <span className={styles.label}>{label}</span>}
      <input className={styles.input} {...rest} />
      {unit && <span className={styles.unit}>{unit}</span>}
    </label>
  );
}

/** Several lines of text. */
export function TextArea({ className, ...rest }: ComponentProps<'textarea'>) {
  return (
    <label className={classNames(styles.field, className)}>
      <textarea className={styles.input} {...rest} />
    </label>
  );
}
