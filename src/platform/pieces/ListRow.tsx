import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import type { ComponentProps, ReactNode } from 'react';
import { classNames } from './classNames';
import styles from './ListRow.module.css';

interface ListRowProps extends ComponentProps<'button'> {
  icon?: ReactNode;
  /** Small print below. */
  note?: string;
  /** What is chosen there now, at the right. */
  aside?: ReactNode;
  /** Leads further, or is one of several to choose from. */
  mark?: 'leads' | 'chosen';
}

/** A line to press in a list of settings, formats or places. */
export function ListRow({ icon, note, aside, mark, className, children, ...rest }: ListRowProps) {
  const chosen = mark === 'chosen';
  return (
    <button type="button" className={classNames(styles.row, chosen && styles.chosen, className)} {...rest}>
      {icon && <span className={styles.icon}>{icon}</span>}
      <span className={styles.texts}>
        {children}
        {note && <small>{note}</small>}
      </span>
      {aside && <span className={styles.aside}>{aside}</span>}
      {mark === 'leads' && <CaretRightIcon className={styles.mark} size={14} />}
      {chosen && <CheckIcon className={styles.mark} size={16} />}
    </button>
  );
}
