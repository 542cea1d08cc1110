/*
 * Draws a menu item that tells screen readers whether it is checked and shows it with one of two
 * marks.
 */
import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import type { ComponentProps } from 'react';
import { MenuItem } from './Menu';
import styles from './MenuCheck.module.css';

interface MenuCheckProps extends ComponentProps<typeof MenuItem> {
  isOn: boolean;
}

/** Something in a menu that is on or off. */
export function MenuCheck({ isOn, children, ...rest }: MenuCheckProps) {
  // What is spread comes after role and aria-checked, so a caller that passes either of them
  // replaces it.
  return (
    <MenuItem role="menuitemcheckbox" aria-checked={isOn} {...rest}>
      {children}
      {isOn ? <CheckIcon className={styles.mark} /> : <MinusIcon className={styles.mark} />}
    </MenuItem>
  );
}
