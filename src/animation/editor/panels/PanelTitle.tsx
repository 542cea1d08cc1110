import type { ReactNode } from 'react';
import styles from './PanelTitle.module.css';

interface PanelTitleProps {
  /** Whether it names a part of a panel, not the panel. */
  isPart?: boolean;
  /** How many things there are. */
  count?: number;
  children: ReactNode;
}

export function PanelTitle({ isPart = false, count, children }: PanelTitleProps) {
  const Heading = isPart ? 'h3' : 'h2';
  return (
    <Heading className={styles.title}>
      {children} {count !== undefined && <span>{count}</span>}
    </Heading>
  );
}
