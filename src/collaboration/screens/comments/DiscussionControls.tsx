/*
 * Offers the buttons for one comment or reply, depending on who wrote it, whether it is removed or
 * blocked, and whether the user owns the room. Hiding the author and deleting go through
 * `confirm`, while a report first opens a small form for its reason and is then sent with `run`.
 * The state of that form lives in this component alone.
 */
import { FlagIcon } from '@phosphor-icons/react/dist/csr/Flag';
import { useState } from 'react';
import { translate } from '#platform';
import { Button, SelectField } from '#platform/ui';
import type { DiscussionKind, ReportReason } from '../panel/CollaborationPanelAction';
import type { CollaborationReply } from '../panel/CollaborationRecords';
import { usePanel } from '../panel/usePanel';
import { usePanelControls } from '../panel/usePanelControls';
import styles from './CommentsTab.module.css';

/** What can be done about a text: report it, hide its author, delete it. */
export function DiscussionControls({ item, kind }: { item: CollaborationReply; kind: DiscussionKind }) {
  // Called without a selector, `usePanel` gives the panel's parts, such as the session; with a
  // selector it gives a piece of the state.
  const { userId } = usePanel().session;
  const isOwner = usePanel(({ snapshot }) => snapshot.room.role === 'owner');
  const { run, isDisabled, confirm } = usePanelControls();
  const [isReporting, setReporting] = useState(false);
  // Forgotten when the component unmounts, after which the same text can be reported again from
  // here.
  const [isReported, setReported] = useState(false);
  // Starts with a valid reason, so the form can be sent without touching the field.
  const [reason, setReason] = useState<ReportReason>('unsafe');
  const { id, author, removed, blocked } = item;
  // One's own text can be deleted whatever the role, but neither reported nor hidden. An owner who
  // looks at somebody else's removed text is left with the button for its author, and without even
  // that if the author's id is "deleted".
  const isOwn = author.id === userId;
  return (
    <>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset groups fields, and these are buttons */}
      <div role="group" aria-label={translate('Управление обсуждением')} className={styles.discussion}>
        {!removed && !blocked && !isOwn && (
          <Button
            kind="quiet"
            icon={<FlagIcon />}
            aria-expanded={isReporting}
            disabled={isDisabled || isReported}
            onClick={() => setReporting(!isReporting)}
          >
            {translate(isReported ? 'Жалоба отправлена' : 'Пожаловаться')}
          </Button>
        )}
        {!isOwn && author.id !== 'deleted' && (
          <Button
            kind="quiet"
            disabled={isDisabled}
            onClick={() => confirm({ type: 'discussion.block', userId: author.id, blocked: !blocked })}
          >
            {translate(blocked ? 'Показать автора' : 'Скрыть автора')}
          </Button>
        )}
        {!removed && (isOwn || isOwner) && (
          <Button kind="quiet" disabled={isDisabled} onClick={() => confirm({ type: 'discussion.delete', kind, id })}>
            {translate('Удалить текст')}
          </Button>
        )}
      </div>
      {isReporting && (
        <div className={styles.report}>
          <SelectField
            label={translate('Причина жалобы')}
            options={reasons.map(({ id, name }) => ({ id, name: translate(name) }))}
            value={reason}
            onChange={(chosen) => setReason(chosen)}
          />
          <Button disabled={isDisabled} onClick={() => setReporting(false)}>
            {translate('Отмена')}
          </Button>
          <Button
            disabled={isDisabled}
            onClick={() =>
              run({ type: 'discussion.report', kind, id, reason }, () => {
                // Both belong together: the flag button is disabled once `isReported` is set, but
                // the button that sends doesn't look at it, so a form left open could send the
                // report again.
                setReported(true);
                setReporting(false);
              })
            }
          >
            {translate('Отправить жалобу')}
          </Button>
        </div>
      )}
    </>
  );
}

/**
 * The ids travel to the server as `reason`; the names are translated only when the options are
 * drawn.
 */
const reasons: readonly { id: ReportReason; name: string }[] = [
  { id: 'unsafe', name: 'Оскорбления или опасный контент' },
  { id: 'spam', name: 'Спам' },
  { id: 'rights', name: 'Нарушение прав' },
  { id: 'other', name: 'Другое' },
];
