import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { FolderSimplePlusIcon } from '@phosphor-icons/react/dist/csr/FolderSimplePlus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { SparkleIcon } from '@phosphor-icons/react/dist/csr/Sparkle';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { getEffectDefinition, type Layer } from '#animation/document';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { LayerActions } from '../rows/LayerActions';
import styles from './ContextBar.module.css';
import type { TimelineState } from './TimelineState';
import { useOwner, useTimeline } from './useTimeline';

/** Where in the timeline people are, the way back, and what they can do there. */
export function ContextBar() {
  const { core, modes } = useTimeline();
  const state = useTimeline((all) => all);
  const { project, layerSelection, onAdd, readOnly } = useOwner();
  const layer = core.layer();
  if (layerSelection) return <ChosenLayersBar chosen={layerSelection} />;
  if (!layer || state.mode === 'layers')
    return (
      <div className={styles.bar}>
        <StackIcon className={styles.icon} />
        <h2 className={styles.title}>
          {translate('Слои')} <small>{project.layers.length}</small>
        </h2>
        <IconButton label={translate('Добавить слой')} disabled={readOnly} onClick={onAdd}>
          <PlusIcon />
        </IconButton>
      </div>
    );
  const isLayerMode = state.mode === 'layer';
  const title = titleOf(state, layer);
  return (
    <div className={styles.bar}>
      <IconButton label={translate(isLayerMode ? 'Все слои' : 'Назад к инструментам слоя')} onClick={modes.stepOut}>
        <CaretLeftIcon />
      </IconButton>
      <h2 className={styles.title} title={title}>
        {title}
      </h2>
      {isLayerMode ? (
        <LayerActions layer={layer} />
      ) : (
        <IconButton label={translate('Инструменты слоя')} onClick={modes.showLayerTools}>
          <StackIcon />
        </IconButton>
      )}
    </div>
  );
}

function ChosenLayersBar({ chosen }: { chosen: readonly string[] }) {
  const { onLayerSelection, onAnimateLayers, onGroupLayers } = useOwner();
  return (
    <div className={styles.bar}>
      <IconButton label={translate('Отменить выбор слоёв')} onClick={() => onLayerSelection?.(null)}>
        <XIcon />
      </IconButton>
      <h2 className={styles.title}>{translate('Выбрано слоёв: {v0}', { v0: chosen.length })}</h2>
      <IconButton
        label={translate('Анимировать выбранные слои')}
        disabled={!chosen.length || !onAnimateLayers}
        onClick={onAnimateLayers}
      >
        <SparkleIcon />
      </IconButton>
      <IconButton
        label={translate('Сгруппировать слои')}
        disabled={!chosen.length || !onGroupLayers}
        onClick={onGroupLayers}
      >
        <FolderSimplePlusIcon />
      </IconButton>
    </div>
  );
}

function titleOf({ mode, effect, isCurveOpen, isKeyEditorOpen }: TimelineState, layer: Layer): string {
  if (mode === 'layer') return layer.name;
  if (mode === 'effects') {
    const type = layer.effects?.find(({ id }) => id === effect?.effectId)?.type;
    return translate((type && getEffectDefinition(type)?.label) || 'Эффекты');
  }
  return translate(isCurveOpen ? 'Кривая движения' : isKeyEditorOpen ? 'Управление ключом' : 'Перемещение и форма');
}
