import type { ComponentProps } from 'react';
import { classNames } from './classNames';
import styles from './IconButton.module.css';
import { useSteadyFocus } from './useSteadyFocus';

interface IconButtonProps extends ComponentProps<'button'> {
  /** Its name, which is also its tooltip. */
  label: string;
  active?: boolean;
}

/** A round button that shows only its icon. */
export function IconButton({ label, active = false, className, disabled = false, ...rest }: IconButtonProps) {
  const steady = useSteadyFocus(disabled, rest);
  return (
    <button
      type="button"
      className={classNames('icon-button', styles.button, active && 'active', active && styles.active, className)}
      title={label}
      data-tooltip={label}
      aria-label={label}
      {...rest}
      {...steady}
    />
  );
}
