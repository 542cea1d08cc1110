import { FlagIcon } from '@phosphor-icons/react/dist/csr/Flag';
import { useState } from 'react';
import { blockAuthor, type ContentReport, reportContent } from '#cloud';
import { failureMessage, translate } from '#platform';
import { Button, DialogActions, ModalDialog, SelectField } from '#platform/ui';

interface ReportDialogProps {
  kind: ContentKind;
  id: string;
  authorId: string;
  signedIn: boolean;
  /** After a report or a block, when what the user sees has to be loaded again. */
  onChange(): void;
  notify(text: string): void;
}

export type ContentKind = ContentReport['kind'];

/** Stands beside somebody else's publication, and lets the user report it or block its author. */
export function ReportDialog({ kind, id, authorId, signedIn, onChange, notify }: ReportDialogProps) {
  const [isOpen, setOpen] = useState(false);
  const [reason, setReason] = useState(reasons[0].id);
  const [running, setRunning] = useState<'report' | 'block' | null>(null);

  async function run(name: 'report' | 'block', request: () => Promise<unknown>, notice: string): Promise<void> {
    setRunning(name);
    try {
      await request();
      setOpen(false);
      notify(notice);
      onChange();
    } catch (failure) {
      notify(failureMessage(failure));
    }
    setRunning(null);
  }

  const title = translate('Жалоба и блокировка');
  return (
    <>
      <Button kind="quiet" icon={<FlagIcon />} onClick={() => setOpen(true)}>
        {title}
      </Button>
      {isOpen && (
        <ModalDialog title={title} onClose={() => running || setOpen(false)}>
          {signedIn ? (
            <>
              <SelectField
                label={translate('Причина жалобы')}
                options={reasons.map((option) => ({ id: option.id, name: translate(option.name) }))}
                value={reason}
                onChange={(id) => setReason(id)}
              />
              <DialogActions>
                <Button
                  kind="danger"
                  busy={running === 'block'}
                  disabled={running !== null}
                  onClick={() => run('block', () => blockAuthor(authorId), 'Автор заблокирован')}
                >
                  {translate('Заблокировать автора')}
                </Button>
                <Button
                  kind="main"
                  busy={running === 'report'}
                  disabled={running !== null}
                  onClick={() => run('report', () => reportContent(kind, id, reason), 'Жалоба сохранена для проверки')}
                >
                  {translate('Отправить жалобу')}
                </Button>
              </DialogActions>
            </>
          ) : (
            <p>{translate('Для жалобы или блокировки войдите в аккаунт в настройках.')}</p>
          )}
        </ModalDialog>
      )}
    </>
  );
}

const reasons: { id: ContentReport['reason']; name: string }[] = [
  { id: 'unsafe', name: 'Опасный или оскорбительный контент' },
  { id: 'rights', name: 'Нарушение авторских прав' },
  { id: 'spam', name: 'Спам' },
  { id: 'other', name: 'Другая причина' },
];
