/*
 * Shows a short list of view commands, two snapping switches and a way to the workspace settings.
 * Nothing is kept here: the switches read their position from the editor's state and call the
 * view's toggles, and the state's change then renders them anew.
 */
import { CornersOutIcon } from '@phosphor-icons/react/dist/csr/CornersOut';
import { LayoutIcon } from '@phosphor-icons/react/dist/csr/Layout';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { translate } from '#platform';
import { Button, Switch } from '#platform/ui';
import { useEditor } from '../../useEditor';
import styles from './DockQuickSettings.module.css';

/** What unfolds above the dock: how the canvas is looked at and what dragged layers snap to. */
export function DockQuickSettings() {
  const { view, screen } = useEditor();
  // Only these two flags are taken from the state. The switches are controlled by them, so a
  // switch moves only when its toggle has really changed the state.
  const { snapToGuides, snapToPixels } = useEditor((state) => ({
    snapToGuides: state.snapToGuides,
    snapToPixels: state.snapToPixels,
  }));
  return (
    <div className={styles.settings}>
      <h3>{translate('Быстрые настройки')}</h3>
      <Button kind="quiet" icon={<CornersOutIcon />} onClick={() => view.fitView('composition')}>
        {translate('Показать композицию целиком')}
      </Button>
      <Button kind="quiet" icon={<StackIcon />} onClick={() => view.fitView('layers')}>
        {translate('Показать всё содержимое')}
      </Button>
      <Switch className={styles.switch} checked={snapToGuides} onChange={view.toggleSnapToGuides}>
        {translate('Направляющие')}
      </Switch>
      <Switch className={styles.switch} checked={snapToPixels} onChange={view.toggleSnapToPixels}>
        {translate('Пиксели')}
      </Switch>
      <Button kind="quiet" icon={<LayoutIcon />} onClick={() => screen.openSheet('workspaceSettings')}>
        {translate('Рабочее пространство')}
      </Button>
    </div>
  );
}
