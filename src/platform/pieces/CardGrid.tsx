import type { ReactNode } from 'react';
import styles from './CardGrid.module.css';

/** Cards side by side, as many as there is room for. */
export function CardGrid({ children }: { children: ReactNode }) {
  return <div className={styles.grid}>{children}</div>;
}
