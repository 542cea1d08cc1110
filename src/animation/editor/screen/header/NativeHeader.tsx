/*
 * Adds to a shell's header the save status and, when the host lacks workspace settings of its own,
 * a button for them.
 */
import { hasWorkspaceSettings, hostBridge, translate } from '#platform';
import { Button, PageTitle } from '#platform/ui';
import { useEditor } from '../../useEditor';
import styles from './NativeHeader.module.css';
import { SaveStatus } from './SaveStatus';

/** What the host shell's own header lacks. */
export function NativeHeader() {
  const editor = useEditor();
  // The shell gets the title from useEditorChrome; here it is rendered only with the class
  // "unseen".
  const title = useEditor((state) => state.view.title);
  return (
    <div className={styles.header}>
      <PageTitle className="unseen">{title}</PageTitle>
      {!hasWorkspaceSettings(hostBridge()) && (
        <Button kind="quiet" onClick={() => editor.screen.openSheet('workspaceSettings')}>
          {translate('Рабочее пространство')}
        </Button>
      )}
      <SaveStatus />
    </div>
  );
}
