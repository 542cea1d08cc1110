import type { ReactNode } from 'react';
import styles from './CardGrid.module.css';
import { classNames } from './classNames';

/** Cards side by side, as many as there is room for. Those that are `small` always have another one beside them. */
export function CardGrid({ children, small = false }: { children: ReactNode; small?: boolean }) {
  return <div className={classNames(styles.grid, small && styles.small)}>{children}</div>;
}
