/*
 * Two labelled checkboxes share one implementation and differ in role and look; a change reaches
 * the caller as a plain boolean instead of an event.
 */
import type { ComponentProps, ReactNode } from 'react';
import { classNames } from './classNames';
import styles from './Switch.module.css';

interface OptionProps extends Omit<ComponentProps<'input'>, 'children' | 'onChange'> {
  children?: ReactNode;
  onChange?: (checked: boolean) => void;
}

/** Turns something on or off at once. */
export function Switch(props: OptionProps) {
  return <Option role="switch" look={styles.switch} {...props} />;
}

/** Chooses something that takes effect later. */
export function CheckBox(props: OptionProps) {
  return <Option look={styles.box} {...props} />;
}

/**
 * `className` styles the label around it, while the remaining props, such as `checked` or
 * `disabled`, go to the input itself.
 */
function Option({ look, children, className, onChange, ...rest }: OptionProps & { look: string | undefined }) {
  return (
    <label className={classNames(styles.option, className)}>
      <input type="checkbox" className={look} onChange={(event) => onChange?.(event.target.checked)} {...rest} />
      {children}
    </label>
  );
}
