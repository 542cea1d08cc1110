/*
 * Hands one user record to both the avatar and the profile sheet within a styled block, and keeps
 * no state.
 */
import type { AccountUser } from '#platform';
import { Avatar } from '#platform/ui';
import styles from './AuthorLine.module.css';
import { CreatorProfileSheet } from './CreatorProfileSheet';

/** Who made something, with a picture. */
export function AuthorLine({ user }: { user: AccountUser }) {
  return (
    <div className={styles.author}>
      <Avatar user={user} />
      <CreatorProfileSheet user={user} />
    </div>
  );
}
