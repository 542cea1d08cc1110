/*
 * Shows an alert while the session is in conflict or the user is locked out, and nothing
 * otherwise. Saving a local copy runs at once. The other way out, chosen by whether unconfirmed
 * edits remain, first asks in a dialog and only then calls the panel method named in its record.
 */
import { useState } from 'react';
import { translate } from '#platform';
import { Button, DialogActions, ErrorLine, ModalDialog } from '#platform/ui';
import { usePanel } from '../panel/usePanel';
import styles from './RecoveryBar.module.css';

/** The two ways out of a conflict, and the one for whoever has lost access. */
export function RecoveryBar() {
  const panel = usePanel();
  const { isConflict, isLockedOut, isOverlap, reason, hasEdits, tellsOfEdits, isKept, warning } = usePanel(
    ({ snapshot, warning }) => ({
      isConflict: snapshot.status === 'conflict',
      isLockedOut: snapshot.isLockedOut,
      // What was in the user's hand didn't fit, and nothing else waits.
      isOverlap: !snapshot.pending && snapshot.isOverlap,
      reason: snapshot.error,
      hasEdits: snapshot.pending > 0,
      // Whether the device has them is only known once it has tried.
      tellsOfEdits: snapshot.pending > 0 && !snapshot.isWriting && !snapshot.isLockedOut,
      isKept: snapshot.localQueued,
      warning,
    }),
  );
  // Returning null below doesn't unmount the component, so this state lives on while the bar is
  // hidden. The hooks have to stay above that return, since React needs them in the same order at
  // every render.
  const [isAsking, setAsking] = useState(false);
  if (!isConflict && !isLockedOut) return null;
  // Leaving is offered only to somebody locked out with nothing pending. With 3 pending edits the
  // same person is first offered the server's version, which drops them from the queue; at 0
  // pending, if still locked out, the button turns into leaving.
  const other = isLockedOut && !hasEdits ? withoutProject : withoutEdits;
  return (
    <>
      <div role="alert" className={styles.floating}>
        <ErrorLine text={translate(reason)} />
        {tellsOfEdits && (
          <p>
            {translate(
              isKept
                ? 'Изменения сохранены на устройстве. Сохраните копию перед согласованием.'
                : 'Не удалось записать изменения на устройство. Сохраните локальную копию сейчас.',
            )}
          </p>
        )}
        {isLockedOut && <p>{translate('Изменить проект здесь больше нельзя. Продолжить можно в локальной копии.')}</p>}
        {isOverlap && !isLockedOut && (
          <p>{translate('Вы меняли то же самое. Сохраните свою версию как копию или продолжите с серверной.')}</p>
        )}
        {warning && warning !== reason && <ErrorLine text={translate(warning)} />}
        <div className={styles.ways}>
          <Button onClick={() => setAsking(true)}>{translate(other.name)}</Button>
          <Button kind="main" onClick={panel.saveLocalCopy}>
            {translate('Продолжить отдельно в копии')}
          </Button>
        </div>
      </div>
      {isAsking && (
        <ModalDialog title={translate(other.name)} onClose={() => setAsking(false)}>
          <p>{translate(other.question)}</p>
          <DialogActions>
            <Button onClick={() => setAsking(false)}>{translate('Отмена')}</Button>
            <Button
              kind="danger"
              onClick={() => {
                // Closed before the act, because the state outlasts the bar: left true, it would
                // open the question by itself at the next conflict.
                setAsking(false);
                panel[other.act]();
              }}
            >
              {translate('Подтвердить')}
            </Button>
          </DialogActions>
        </ModalDialog>
      )}
    </>
  );
}

/** What one can do instead of saving a copy. */
const withoutEdits = {
  name: 'Принять серверную версию',
  question: 'Принять серверную версию и убрать неподтверждённые изменения из очереди?',
  act: 'acceptServer',
} as const;

/**
 * The const assertion keeps act a literal and not just a string, which lets panel[other.act] be
 * checked as a method of the panel.
 */
const withoutProject = {
  name: 'Покинуть проект',
  question: 'Покинуть общий проект? Сначала сохраните локальную копию, если она нужна.',
  act: 'leave',
} as const;
