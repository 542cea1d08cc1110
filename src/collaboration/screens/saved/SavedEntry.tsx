import type { ReactNode } from 'react';
import { shortDate } from '#platform';
import { participantName } from '../people/participantName';
import styles from './SavedEntry.module.css';
import { type SavedState, savedName } from './savedName';

interface SavedEntryProps {
  saved: SavedState & { readonly createdAt: string };
  /** What more there is to know about it. */
  note: string | number;
  /** What has to come before one of its buttons works. A mouse reads it from that button, which fingers can't. */
  hint?: string | undefined;
  /** Its buttons. */
  children: ReactNode;
}

/** A checkpoint or a variant in its list. */
export function SavedEntry({ saved, note, hint, children }: SavedEntryProps) {
  const { author, createdAt } = saved;
  return (
    <article className={styles.entry}>
      <h4>{savedName(saved)}</h4>
      <p>{[participantName(author), shortDate(createdAt), note].join(' · ')}</p>
      <div className={styles.actions}>{children}</div>
      {hint && <p className={styles.hint}>{hint}</p>}
    </article>
  );
}
