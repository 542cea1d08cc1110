/*
 * Draws a button with an icon, its children as the main text and one line of small print for each
 * note.
 */
import type { ComponentProps, ReactNode } from 'react';
import { classNames } from '#app/ui';
import styles from './ContentRow.module.css';

interface ContentRowProps extends ComponentProps<'button'> {
  icon: ReactNode;
  /** Lines of small print below. */
  notes: readonly string[];
  isChosen: boolean;
}

/** One thing that the project consists of. */
export function ContentRow({ icon, notes, isChosen, children, ...rest }: ContentRowProps) {
  // `rest` is spread last, so a `className` from the caller replaces the classes set here. Notes
  // are keyed by their text and so must differ within a row.
  return (
    <button type="button" className={classNames(styles.row, isChosen && styles.chosen)} {...rest}>
      <span className={styles.icon}>{icon}</span>
      <span className={styles.texts}>
        {children}
        {notes.map((note) => (
          <small key={note}>{note}</small>
        ))}
      </span>
    </button>
  );
}
