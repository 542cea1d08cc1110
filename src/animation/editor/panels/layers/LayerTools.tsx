import { BezierCurveIcon } from '@phosphor-icons/react/dist/csr/BezierCurve';
import { CursorIcon } from '@phosphor-icons/react/dist/csr/Cursor';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import styles from './LayerBars.module.css';

/** The tools for whole layers and for their points, and the canvas's zoom. */
export function LayerTools() {
  const { store, canvas, view } = useEditor();
  const { tool, zoom, isArtwork } = useEditor((state) => ({
    tool: state.tool,
    zoom: state.zoom,
    isArtwork: selectedLayerOf(state)?.svg !== undefined,
  }));
  return (
    <div className={styles.bar}>
      <IconButton
        label="Выбор и перемещение"
        active={tool === 'select'}
        aria-pressed={tool === 'select'}
        onClick={() => store.setState({ tool: 'select', penPoints: [], activePanel: 'timeline' })}
      >
        <CursorIcon weight={tool === 'select' ? 'fill' : 'regular'} />
      </IconButton>
      <IconButton
        label="Редактировать точки"
        active={tool === 'nodes'}
        aria-pressed={tool === 'nodes'}
        disabled={isArtwork}
        onClick={canvas.editLayerPoints}
      >
        <BezierCurveIcon />
      </IconButton>
      <span className={styles.zoom}>
        <IconButton label="Уменьшить" onClick={() => view.setZoom(Math.max(0.25, zoom - 0.25))}>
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
        <IconButton label="Увеличить" onClick={() => view.setZoom(Math.min(3, zoom + 0.25))}>
          <PlusIcon />
        </IconButton>
      </span>
    </div>
  );
}
