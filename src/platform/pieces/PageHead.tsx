import type { ReactNode } from 'react';
import styles from './PageHead.module.css';

/** A page's heading, with what the page offers beside it. */
export function PageHead({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <div className={styles.head}>
      <h2>{title}</h2>
      {children}
    </div>
  );
}
