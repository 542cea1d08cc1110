import { useState } from 'react';
import { createPortal } from 'react-dom';
import { type AccountUser, authorDisplayName, translate } from '#platform';
import { ModalDialog } from '#platform/ui';
import { CreatorProfile } from './CreatorProfile';
import styles from './CreatorProfileSheet.module.css';

/** A creator's name, which opens the public profile. */
export function CreatorProfileSheet({ user }: { user: AccountUser }) {
  const [isOpen, setOpen] = useState(false);
  const name = authorDisplayName(user);
  const profile = (
    <ModalDialog title={translate('Профиль автора')} onClose={() => setOpen(false)}>
      <CreatorProfile user={user} />
    </ModalDialog>
  );
  return (
    <>
      <button
        type="button"
        className={styles.name}
        aria-label={translate('Профиль автора: {name}', { name })}
        onClick={() => setOpen(true)}
      >
        <span>{name}</span>
      </button>
      {/* Names stand on cards and in lists, which may cut or move what is inside. */}
      {isOpen && createPortal(profile, document.body)}
    </>
  );
}
