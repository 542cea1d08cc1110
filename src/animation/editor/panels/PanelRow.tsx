import type { ComponentProps, ReactNode } from 'react';
import { classNames } from '#platform/ui';
import styles from './PanelRow.module.css';

interface PanelRowProps extends RowButtonProps {
  isChosen: boolean;
}

/** One thing of a list in a panel, to be pressed. */
export function PanelRow({ isChosen, ...button }: PanelRowProps) {
  return (
    <div className={classNames(styles.row, isChosen && styles.chosen)}>
      <RowButton {...button} />
    </div>
  );
}

interface RowButtonProps extends ComponentProps<'button'> {
  icon: ReactNode;
  /** Lines of small print below. */
  notes: readonly string[];
}

/** What is pressed in a row, for rows that hold more than that. */
export function RowButton({ icon, notes, children, ...rest }: RowButtonProps) {
  return (
    <button type="button" className={styles.main} data-tooltip="cut" {...rest}>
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
