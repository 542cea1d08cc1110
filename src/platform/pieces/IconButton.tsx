import type { ComponentProps } from 'react';
import { translate } from '../texts/translate';
import { classNames } from './classNames';
import styles from './IconButton.module.css';

interface IconButtonProps extends ComponentProps<'button'> {
  /** The source text of its name, which is also its tooltip. */
  label: string;
  active?: boolean;
}

/** A round button that shows only its icon. */
export function IconButton({ label, active = false, className, ...rest }: IconButtonProps) {
  const name = translate(label);
  return (
    <button
      type="button"
      className={classNames('icon-button', styles.button, active && 'active', active && styles.active, className)}
      title={name}
      data-tooltip={name}
      aria-label={name}
      {...rest}
    />
  );
}
