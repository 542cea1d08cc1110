import type { ComponentProps } from 'react';
import { classNames } from './classNames';
import styles from './IconButton.module.css';

interface IconButtonProps extends ComponentProps<'button'> {
  /** Its name, which is also its tooltip. */
  label: string;
  active?: boolean;
}

/** A round button that shows only its icon. */
export function IconButton({ label, active = false, className, ...rest }: IconButtonProps) {
  return (
    <button
      type="button"
      className={classNames('icon-button', styles.button, active && 'active', active && styles.active, className)}
      title={label}
      data-tooltip={label}
      aria-label={label}
      {...rest}
    />
  );
}
