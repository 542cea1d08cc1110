/*
 * Shows a link in a read-only field, which selects its whole text on focus, with a button that
 * copies it. Whether it was copied is kept by the parent, so that one check mark can move between
 * several links.
 */
import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { copyText } from '#basics';
import { translate } from '#platform';
import { IconButton, TextField } from '#platform/ui';
import styles from './PeopleTab.module.css';

interface InvitationLinkProps {
  url: string;
  /** It is what was copied last. */
  isCopied: boolean;
  /**
   * Called with false too when copying fails, so the parent can take back an earlier check mark.
   */
  onCopy(hasWorked: boolean): void;
}

export function InvitationLink({ url, isCopied, onCopy }: InvitationLinkProps) {
  return (
    <div className={styles.link}>
      <TextField
        readOnly
        aria-label={translate('Ссылка приглашения')}
        value={url}
        onFocus={({ target }) => target.select()}
      />
      <IconButton
        label={translate('Скопировать ссылку')}
        onClick={({ currentTarget }) =>
          copyText(url, currentTarget.parentElement ?? undefined).then(
            () => onCopy(true),
            () => onCopy(false),
          )
        }
      >
        {isCopied ? <CheckIcon /> : <CopyIcon />}
      </IconButton>
    </div>
  );
}
