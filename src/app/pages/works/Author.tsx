import { Avatar } from '../../pieces/Avatar';
import type { AccountUser } from '../../studio/AccountContext';
import { authorDisplayName } from '../../studio/account/authorDisplayName';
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
