import type { ComponentProps, ReactNode } from 'react';
import styles from './Button.module.css';
import { classNames } from './classNames';
import { Spinner } from './Spinner';
import { useSteadyFocus } from './useSteadyFocus';

interface ButtonProps extends ComponentProps<'button'> {
  /** One main button to a view; a dangerous one loses something. */
  kind?: 'main' | 'plain' | 'quiet' | 'danger';
  icon?: ReactNode;
  /** Shows a spinner in the icon's place and can't be pressed. */
  busy?: boolean;
}

/** What people press to do something. */
export function Button({
  kind = 'plain',
  icon,
  busy = false,
  className,
  disabled = false,
  children,
  ...rest
}: ButtonProps) {
  const steady = useSteadyFocus(disabled || busy, rest);
  return (
    <button
      type="button"
      className={classNames(nativeNames[kind], styles.button, styles[kind], className)}
      aria-busy={busy}
      {...rest}
      {...steady}
    >
      {busy ? <Spinner /> : icon}
      {children}
    </button>
  );
}

/** By these names a host shell finds the buttons that it may draw itself. */
const nativeNames = { main: 'primary', plain: 'secondary', quiet: false, danger: 'secondary' } as const;
