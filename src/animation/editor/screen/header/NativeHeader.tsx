import { hasWorkspaceSettings, hostBridge, translate } from '#platform';
import { Button } from '#platform/ui';
import { useEditor } from '../../useEditor';
import { SaveStatus } from './SaveStatus';

/** What the host shell's own header lacks. */
export function NativeHeader() {
  const editor = useEditor();
  return (
    <>
      {!hasWorkspaceSettings(hostBridge()) && (
        <Button kind="quiet" onClick={() => editor.screen.openSheet('workspaceSettings')}>
          {translate('Рабочее пространство')}
        </Button>
      )}
      <SaveStatus />
    </>
  );
}
