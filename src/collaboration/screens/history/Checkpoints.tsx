/*
 * Lists the saved versions and offers a preview of each; the owner can also restore or delete
 * them, and anybody but a viewer can save a new one. A restore is guarded twice. The button here
 * waits until the version was previewed, and `checkpointActions` refuses without the project
 * revision that it noted at the preview, which it sends along as the expected one.
 */
import { useState } from 'react';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { usePanel } from '../panel/usePanel';
import { usePanelControls } from '../panel/usePanelControls';
import { NameForm } from '../saved/NameForm';
import { SavedEntry } from '../saved/SavedEntry';
import styles from './HistoryTab.module.css';

/** The saved states of the project. One has to be looked at before it replaces what is there. */
export function Checkpoints() {
  const { checkpoints, role } = usePanel(({ checkpoints, snapshot }) => ({ checkpoints, role: snapshot.room.role }));
  const { run, isDisabled, confirm } = usePanelControls();
  // Holds a single id: after a preview of A and then of B, the button that restores A is disabled
  // again, although the action still remembers a revision for A.
  const [previewedId, setPreviewedId] = useState('');
  return (
    <section className={styles.checkpoints}>
      <h3>{translate('Контрольные версии')}</h3>
      {role !== 'viewer' && (
        <NameForm
          label={translate('Название контрольной версии')}
          submit={translate('Сохранить версию')}
          actionFor={(name) => ({ type: 'checkpoint.create', name })}
        />
      )}
      {!checkpoints.length && <p className={styles.empty}>{translate('Контрольные версии ещё не созданы.')}</p>}
      {checkpoints.map((checkpoint) => {
        const { id, revision } = checkpoint;
        // Stays false for everybody but the owner. The others get no button to restore, so a hint
        // to preview first would make no sense to them.
        const needsPreview = role === 'owner' && previewedId !== id;
        // Goes to the entry as well as to the button's title, so the reason is given where the
        // disabled button is.
        const hint = needsPreview ? translate('Сначала откройте предпросмотр версии') : undefined;
        return (
          <SavedEntry key={id} saved={checkpoint} note={revision} hint={hint}>
            <Button
              disabled={isDisabled}
              onClick={() => run({ type: 'checkpoint.preview', id }, () => setPreviewedId(id))}
            >
              {translate('Предпросмотр')}
            </Button>
            {role === 'owner' && (
              <>
                <Button
                  disabled={isDisabled || needsPreview}
                  title={hint}
                  onClick={() => confirm({ type: 'checkpoint.restore', id })}
                >
                  {translate('Восстановить версию')}
                </Button>
                <Button kind="danger" disabled={isDisabled} onClick={() => confirm({ type: 'checkpoint.delete', id })}>
                  {translate('Удалить контрольную версию')}
                </Button>
              </>
            )}
          </SavedEntry>
        );
      })}
    </section>
  );
}
