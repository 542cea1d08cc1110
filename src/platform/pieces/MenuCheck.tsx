import type { ComponentProps } from 'react';
import { MenuItem } from './Menu';
import styles from './MenuCheck.module.css';

interface MenuCheckProps extends ComponentProps<typeof MenuItem> {
  isOn: boolean;
}

/** Something in a menu that is on or off. */
export function MenuCheck({ isOn, children, ...rest }: MenuCheckProps) {
  return (
    <MenuItem role="menuitemcheckbox" aria-checked={isOn} {...rest}>
      {children}
      <span aria-hidden="true" className={styles.mark}>
        {isOn ? '✓' : '—'}
      </span>
    </MenuItem>
  );
}
