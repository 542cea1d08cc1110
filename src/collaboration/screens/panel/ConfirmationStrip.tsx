/*
 * Shows the question that belongs to a waiting action, with a remark for some, and runs the action
 * once the user confirms. The texts are looked up by the action's type in two tables, except where
 * the same type can mean two opposite things. The strip keeps no state: the panel mounts it while
 * an action waits, and onEnd takes it away.
 */
import { translate } from '#platform';
import { Button, passFocusOn } from '#platform/ui';
import styles from './CollaborationPanel.module.css';
import type { CollaborationPanelAction } from './CollaborationPanelAction';
import { usePanelControls } from './usePanelControls';

interface ConfirmationStripProps {
  /** What waits for the answer. */
  action: CollaborationPanelAction;
  onEnd(): void;
}

/** Asks before something is lost or changes for everybody. After a failure it stays, so that the user can try again. */
export function ConfirmationStrip({ action, onEnd }: ConfirmationStripProps) {
  // Cancelling needs only that nothing is running, so it works without a connection; confirming
  // needs the connection too. onEnd is handed to run and not called beside it, which lets the
  // strip outlast a failure.
  const { run, busy, isDisabled } = usePanelControls();
  const remark = remarks[action.type];
  return (
    <div ref={passFocusOn} role="alert" className={styles.strip}>
      <p>
        {translate(questionFor(action))}
        {remark && ` ${translate(remark)}`}
      </p>
      <Button disabled={busy} onClick={onEnd}>
        {translate('Отмена')}
      </Button>
      <Button kind="danger" disabled={isDisabled} onClick={() => run(action, onEnd)}>
        {translate('Подтвердить')}
      </Button>
    </div>
  );
}

/**
 * Blocking and unblocking share one type, so the table can't tell them apart: blocked false gets
 * the question here, blocked true the one from the table.
 */
function questionFor(action: CollaborationPanelAction): string | undefined {
  if (action.type === 'discussion.block' && !action.blocked)
    return 'Снова показывать обсуждения и публикации этого автора?';
  // Undefined for a type without an entry, such as 'comment.add'. The table is Partial, so the
  // compiler won't ask for the text when another action begins to need confirmation.
  return questions[action.type];
}

/** What becomes of the work of others. */
const remarks: Partial<Record<CollaborationPanelAction['type'], string>> = {
  'project.archive': 'Они получат его копии, а вы сможете открыть его для просмотра или удалить.',
  'member.remove':
    'Если участник менял проект, у него останется копия. Все ссылки с приглашениями перестанут действовать.',
  'member.role': 'Ссылки, по которым приходят редакторы, перестанут действовать.',
};

const savedStateQuestion = 'Удалить сохранённый вариант или контрольную версию? Текущий проект не изменится.';

/**
 * Texts depend on the type alone. The one for 'member.role' speaks of viewing only, whatever role
 * the action carries, so it fits just that change.
 */
const questions: Partial<Record<CollaborationPanelAction['type'], string>> = {
  'discussion.delete': 'Удалить этот текст для всех участников? Ответы, привязка и общий проект сохранятся.',
  'discussion.block':
    'Скрыть обсуждения и публикации этого автора для вас? Общий проект и права участников не изменятся.',
  'checkpoint.delete': savedStateQuestion,
  'variant.delete': savedStateQuestion,
  'checkpoint.restore': 'Заменить общий проект этой версией? Прежний останется среди контрольных версий.',
  'variant.apply': 'Применить вариант к общему проекту? Это увидят все участники.',
  'member.role': 'Разрешить участнику только просмотр?',
  'member.remove': 'Отозвать доступ участника к проекту и ресурсам?',
  'project.archive': 'Архивировать общий проект? Участники больше не смогут редактировать его.',
  'project.delete': 'Удалить архивный проект навсегда? Сначала сохраните локальную копию, если она нужна.',
  'project.leave': 'Покинуть общий проект? Сначала сохраните локальную копию, если она нужна.',
};
