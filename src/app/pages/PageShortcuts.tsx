import type { ReactNode } from 'react';
import styles from './PageShortcuts.module.css';

/** Quiet buttons above a page's heading, which lead to the pages beside it. */
export function PageShortcuts({ children }: { children: ReactNode }) {
  return <div className={styles.shortcuts}>{children}</div>;
}
