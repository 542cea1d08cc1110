/*
 * Shows the save status as an alert for as long as `asksForCopy` picks it out, and nothing for
 * other statuses. The button reads the project at the click, so the host's `onLocalCopy` gets the
 * latest edits.
 */
import { translate } from '#platform';
import { Button, ErrorLine } from '#platform/ui';
import { asksForCopy } from '../saving/saveOutcome';
import { useEditor } from '../useEditor';
import styles from './ConflictBar.module.css';

/** The way on for whoever edits another version than the cloud has. */
export function ConflictBar() {
  const editor = useEditor();
  const reason = useEditor(({ saveStatus }) => (asksForCopy(saveStatus) ? saveStatus : ''));
  if (!reason) return null;
  return (
    <div className={styles.place}>
      <div role="alert" className={styles.bar}>
        <ErrorLine text={translate(reason)} />
        <Button onClick={() => editor.services.onLocalCopy(editor.state.project)}>{translate('Создать копию')}</Button>
      </div>
    </div>
  );
}
