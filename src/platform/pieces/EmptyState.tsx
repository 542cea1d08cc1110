import type { ReactNode } from 'react';
import { classNames } from './classNames';
import styles from './EmptyState.module.css';

interface EmptyStateProps {
  /** Beside another empty state it goes without, and only the title shows, written small. */
  icon?: ReactNode;
  title: string;
  /** One sentence. */
  text?: string;
  /** A plain button that ends the emptiness. */
  children?: ReactNode;
}

/** What stands where nothing is yet. */
export function EmptyState({ icon, title, text, children }: EmptyStateProps) {
  return (
    <div className={classNames(styles.state, !icon && styles.quiet)}>
      {icon}
      <h3>{title}</h3>
      {text && <p className={classNames(!icon && 'unseen')}>{text}</p>}
      {children}
    </div>
  );
}
