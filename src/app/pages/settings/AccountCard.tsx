/*
 * Shows who is signed in, with the profile editor and a way to log out, or else one way to sign
 * in. The account in the studio state decides: a user leads to `OwnAccount`, and no user leads to
 * the host shell's own control or to a plain row. `AccountCard` holds the state of a log-out that
 * is under way and hands it down with the handler, so `OwnAccount` merely shows it.
 */
import { UserIcon } from '@phosphor-icons/react/dist/csr/User';
import { useState } from 'react';
import { type AccountUser, hasNativeAccount, hostBridge, translate } from '#platform';
import { Avatar, Button, GlyphIcon, ListRow, NativeAccountAnchor } from '#platform/ui';
import { useIsCurrent, useStudio } from '../../studio/useStudio';
import { RoomPart } from '../RoomPart';
import { useFrameReport } from '../useHomeChrome';
import styles from './AccountCard.module.css';

/** Who is signed in, or the way to sign in. */
export function AccountCard() {
  const { account } = useStudio();
  const { user, origin, epoch } = useStudio((state) => state.account);
  const reportFrame = useFrameReport('account');
  const [isLeaving, setLeaving] = useState(false);

  /** Waits for what is still on its way to the cloud, which may take a while. */
  async function logOut(): Promise<void> {
    // Set before the wait, so that the button shows as busy from the click until the log-out is
    // through.
    setLeaving(true);
    await account.logOut();
    setLeaving(false);
  }

  // A change of origin, user or epoch changes the key and mounts a new `OwnAccount`, so what was
  // typed into one account's editor can't turn up in another's. `isLeaving` lives above the key
  // and outlasts such a change.
  if (user)
    return <OwnAccount key={`${origin}:${user.id}:${epoch}`} user={user} isLeaving={isLeaving} onLogOut={logOut} />;
  // Where the shell has its own account control, the anchor reports its frame under 'account', and
  // `useHomeChrome` passes that on as the button's place.
  return (
    <div className={styles.card}>
      {hasNativeAccount(hostBridge()) ? (
        <NativeAccountAnchor onFrame={reportFrame} />
      ) : (
        <ListRow
          mark="leads"
          icon={<UserIcon />}
          note={translate('Проекты будут под рукой на всех ваших устройствах.')}
          onClick={account.requireLogin}
        >
          {translate('Войти в аккаунт')}
        </ListRow>
      )}
    </div>
  );
}

interface OwnAccountProps {
  user: AccountUser;
  isLeaving: boolean;
  onLogOut(): void;
}

function OwnAccount({ user, isLeaving, onLogOut }: OwnAccountProps) {
  const { account, pages } = useStudio();
  const isCurrent = useIsCurrent();
  const { username, displayName, bio, telegramChannel } = user;
  return (
    <div className={styles.card}>
      <div className={styles.user}>
        <Avatar large user={user} />
        <h2>{displayName || username || translate('Аккаунт Frestovane')}</h2>
        <p>{username ? `@${username}` : translate('Connected')}</p>
        {bio && <p className={styles.bio}>{bio}</p>}
        {telegramChannel && (
          <RoomPart room="extensionScreens">
            {({ CreatorTelegramLink }) => <CreatorTelegramLink channel handle={telegramChannel} />}
          </RoomPart>
        )}
        <Button kind="quiet" icon={<GlyphIcon name="logout" size={18} />} busy={isLeaving} onClick={onLogOut}>
          {translate('Log out')}
        </Button>
      </div>
      <RoomPart room="extensionScreens" instead={<div className={styles.comingLines} />}>
        {({ CreatorProfileEditor }) => (
          <CreatorProfileEditor
            user={user}
            isCurrent={isCurrent}
            notify={pages.notify}
            onUserChanged={account.onUserChanged}
          />
        )}
      </RoomPart>
    </div>
  );
}
