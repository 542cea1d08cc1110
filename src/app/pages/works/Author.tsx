import { type AccountUser, authorDisplayName } from '#platform';
import { Avatar } from '#platform/ui';
import { RoomPart } from '../RoomPart';
import styles from './Author.module.css';

/** Who made a work; the name leads to the author's profile. */
export function Author({ user }: { user: AccountUser }) {
  return (
    <span className={styles.author}>
      <Avatar user={user} />
      <RoomPart room="extensionScreens" instead={authorDisplayName(user)}>
        {({ CreatorProfileSheet }) => <CreatorProfileSheet user={user} />}
      </RoomPart>
    </span>
  );
}
