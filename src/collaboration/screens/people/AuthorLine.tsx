/*
 * Shows a person's name beside a shortened date, while the `time` element keeps the full
 * `createdAt` value in a form that programs can read.
 */
import type { PublicUser } from '#collaboration/session';
import { shortDate } from '#platform';
import styles from './AuthorLine.module.css';
import { participantName } from './participantName';

/** Who said or did something, and when. */
export function AuthorLine({ author, createdAt }: { author: PublicUser; createdAt: string }) {
  return (
    <p className={styles.line}>
      <strong>{participantName(author)}</strong>
      <time dateTime={createdAt}>{shortDate(createdAt)}</time>
    </p>
  );
}
