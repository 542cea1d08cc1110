import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { ToolButton } from '../../canvas/tools/ToolButton';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import styles from './LayerBars.module.css';

/** The tools for whole layers and for their points, and the canvas's zoom. A wheel or fingers may have taken that beyond what the buttons reach; there they leave it. */
export function LayerTools() {
  const { view } = useEditor();
  const { zoom, isArtwork } = useEditor((state) => ({
    zoom: state.zoom,
    isArtwork: selectedLayerOf(state)?.svg !== undefined,
  }));
  return (
    <div className={styles.bar}>
      <ToolButton tool="select" />
      <ToolButton tool="nodes" disabled={isArtwork} />
      <span className={styles.zoom}>
        <IconButton
          label={translate('Уменьшить')}
          onClick={() => view.setZoom(Math.min(zoom, Math.max(0.25, zoom - 0.25)))}
        >
          <MinusIcon />
        </IconButton>
        <Button
          kind="quiet"
          aria-label={translate('Масштаб 100%')}
          title={translate('Масштаб 100%')}
          onClick={() => view.setZoom(1)}
        >
          {Math.round(zoom * 100)}%
        </Button>
        <IconButton
          label={translate('Увеличить')}
          onClick={() => view.setZoom(Math.max(zoom, Math.min(3, zoom + 0.25)))}
        >
          <PlusIcon />
        </IconButton>
      </span>
    </div>
  );
}
