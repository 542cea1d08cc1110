/*
 * Renders the toolbar that fits the composition, sets the zoom and holds the hand tool and the
 * view menu. Zoom and embedding are read from the editor's state, and changes go back through its
 * view. The assistant's button joins them only under a host's native chrome, and not when
 * embedded.
 */
import { CornersOutIcon } from '@phosphor-icons/react/dist/csr/CornersOut';
import { hasNativeChrome, hostBridge, translate } from '#platform';
import { Button, classNames, SelectField, spokenName } from '#platform/ui';
import { AssistantButton } from '../../screen/header/AssistantButton';
import { useEditor } from '../../useEditor';
import { ToolButton } from '../tools/ToolButton';
import { ViewMenu } from './ViewMenu';
import styles from './ViewTools.module.css';

/** The bar over the canvas: how it is looked at. */
export function ViewTools() {
  const { view } = useEditor();
  const { zoom, isEmbedded } = useEditor(({ zoom, isEmbedded }) => ({ zoom, isEmbedded }));
  // Wheel or fitting can leave a zoom outside the list. It then goes in front, so that the field
  // has an option for its value: 1.2 gives 120%, 25%, 50% and so on.
  const zooms = fixedZooms.includes(zoom) ? fixedZooms : [zoom, ...fixedZooms];
  return (
    <div role="toolbar" aria-label={translate('Вид и привязки')} className={styles.tools}>
      {/* A host shell's own header has no place for it. */}
      {hasNativeChrome(hostBridge()) && !isEmbedded && (
        <AssistantButton className={classNames(styles.named, styles.assistant)} />
      )}
      <Button
        kind="quiet"
        className={styles.named}
        icon={<CornersOutIcon />}
        title={translate('Показать композицию целиком')}
        aria-label={spokenName(translate('Композиция'), translate('Показать композицию целиком'))}
        onClick={() => view.fitView('composition')}
      >
        <span>{translate('Композиция')}</span>
      </Button>
      <SelectField
        className={styles.zoom}
        aria-label={translate('Масштаб вида')}
        title={translate(zoomHint)}
        options={zooms.map((id) => ({ id, name: `${Math.round(id * 100)}%` }))}
        value={zoom}
        onChange={view.setZoom}
      />
      <ToolButton tool="hand" />
      <ViewMenu />
    </div>
  );
}

/**
 * Factors, not percentages; the field multiplies them by 100 and rounds for display.
 */
const fixedZooms = [0.25, 0.5, 1, 2, 4];

const zoomHint =
  'Колесо — масштаб; Shift+колесо — прокрутка; Пробел + перетаскивание или средняя кнопка — перемещение вида.';
