import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { type FormEvent, useId, useState } from 'react';
import { listOwnSharedProjects, type OwnSharedProject } from '#cloud';
import { failureMessage, translate } from '#platform';
import { Button, DialogActions, ModalDialog, TextField } from '#platform/ui';
import { BlockedAuthors } from './BlockedAuthors';
import styles from './DeleteAccountDialog.module.css';

interface DeleteAccountDialogProps {
  /** Deletes the account on the server, then what this device keeps of it. */
  onDelete(): Promise<void>;
  notify(text: string): void;
}

/** The signed-in user's blocked authors, and the way to delete the account. */
export function DeleteAccountDialog({ onDelete, notify }: DeleteAccountDialogProps) {
  const [isOpen, setOpen] = useState(false);
  const [typed, setTyped] = useState('');
  const [isDeleting, setDeleting] = useState(false);
  const [shared, setShared] = useState<readonly OwnSharedProject[]>([]);
  const titles = (isWanted: (memberCount: number) => boolean) =>
    shared.flatMap(({ title, memberCount }) => (isWanted(memberCount) ? [`«${title}»`] : [])).join(', ');
  const withOthers = titles((count) => count > 1);
  const alone = titles((count) => count === 1);
  const hintId = useId();

  function open(): void {
    setOpen(true);
    listOwnSharedProjects().then(setShared, (failure) => notify(failureMessage(failure)));
  }

  async function deleteForever(event: FormEvent): Promise<void> {
    event.preventDefault();
    if (typed !== confirmation || isDeleting) return;
    setDeleting(true);
    try {
      await onDelete();
      setOpen(false);
    } catch (failure) {
      notify(failureMessage(failure));
    }
    setDeleting(false);
  }

  return (
    <div className={styles.account}>
      <BlockedAuthors notify={notify} />
      <Button kind="danger" icon={<TrashIcon />} onClick={open}>
        {translate('Удалить аккаунт')}
      </Button>
      {isOpen && (
        <ModalDialog title={translate('Удалить аккаунт?')} onClose={() => isDeleting || setOpen(false)}>
          <p>
            {translate(
              'Будут удалены профиль Frestovane, облачные проекты и дизайны, публикации, сохранения и копии проектов и дизайнов этого аккаунта на данном устройстве. Гостевые проекты и экспортированные файлы останутся. Это действие нельзя отменить. Сначала сохраните нужные работы через резервные копии.',
            )}
          </p>
          {withOthers && (
            <p>
              {translate('В ваших совместных проектах участвуют другие: {titles}. Они получат копии.', {
                titles: withOthers,
              })}
            </p>
          )}
          {alone && (
            <p>
              {translate('Совместные проекты, в которых больше никого нет, будут удалены: {titles}.', {
                titles: alone,
              })}
            </p>
          )}
          <form className={styles.form} onSubmit={deleteForever}>
            <p id={hintId}>{translate('Введите DELETE для подтверждения')}</p>
            <TextField
              aria-labelledby={hintId}
              autoComplete="off"
              autoCapitalize="characters"
              spellCheck={false}
              disabled={isDeleting}
              value={typed}
              onChange={({ target }) => setTyped(target.value)}
            />
            <DialogActions>
              <Button
                kind="danger"
                type="submit"
                icon={<TrashIcon />}
                busy={isDeleting}
                disabled={typed !== confirmation || isDeleting}
              >
                {translate('Удалить аккаунт навсегда')}
              </Button>
            </DialogActions>
          </form>
        </ModalDialog>
      )}
    </div>
  );
}

const confirmation = 'DELETE';
