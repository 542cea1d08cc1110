import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { useRef } from 'react';
import { translate } from '#platform';
import { IconButton, TextField } from '#platform/ui';
import styles from './PeopleTab.module.css';

interface InvitationLinkProps {
  url: string;
  /** It is what was copied last. */
  isCopied: boolean;
  onCopy(hasWorked: boolean): void;
}

export function InvitationLink({ url, isCopied, onCopy }: InvitationLinkProps) {
  const field = useRef<HTMLInputElement>(null);
  return (
    <div className={styles.link}>
      <TextField
        ref={field}
        readOnly
        aria-label={translate('Ссылка приглашения')}
        value={url}
        onFocus={({ target }) => target.select()}
      />
      <IconButton
        label={translate('Скопировать ссылку')}
        onClick={() => copyFrom(field.current).then(onCopy, () => onCopy(false))}
      >
        {isCopied ? <CheckIcon /> : <CopyIcon />}
      </IconButton>
    </div>
  );
}

/** Only safe addresses have a clipboard of the browser's, and a server at home is none. */
async function copyFrom(field: HTMLInputElement | null): Promise<boolean> {
  if (!field) return false;
  if (navigator.clipboard) {
    await navigator.clipboard.writeText(field.value);
    return true;
  }
  field.select();
  return document.execCommand('copy');
}
