/*
 * Shows one of three bars: for layers being chosen together, for the selected layer, or for the
 * whole list. The choice of several comes first, and a selected layer gets its bar only while the
 * timeline isn't listing the layers. What is selected comes from the owner and which view is open
 * from the timeline's own store, so leaving a choice has to change both.
 */
import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { FolderSimplePlusIcon } from '@phosphor-icons/react/dist/csr/FolderSimplePlus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { SparkleIcon } from '@phosphor-icons/react/dist/csr/Sparkle';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { getEffectDefinition, type Layer } from '#animation/document';
import { translate } from '#platform';
import { classNames, IconButton } from '#platform/ui';
import { CopyOrDelete } from '../rows/CopyOrDelete';
import { LayerActions } from '../rows/LayerActions';
import styles from './ContextBar.module.css';
import type { OpenOnLayer } from './TimelineState';
import { useOwner, useTimeline } from './useTimeline';

/** Where in the timeline people are, the way back, and what they can do there. */
export function ContextBar() {
  // Null gives undefined here, but an empty choice gives 0 and keeps its bar, with the actions on
  // layers disabled.
  const chosen = useOwner(({ layerSelection }) => layerSelection?.length);
  const hasLayer = useOwner((_, core) => core.layer() !== undefined);
  const isListOfLayers = useTimeline((state) => state.mode === 'layers');
  if (chosen !== undefined) return <ChosenLayersBar count={chosen} />;
  return hasLayer && !isListOfLayers ? <LayerContextBar /> : <AllLayersBar />;
}

function AllLayersBar() {
  const { core } = useTimeline();
  const count = useOwner(({ project }) => project.layers.length);
  const readOnly = useOwner((input) => input.readOnly);
  return (
    <div ref={scrollBack} className={styles.bar}>
      <StackIcon className={styles.icon} />
      <h2 className={styles.title}>
        {translate('Слои')} <small>{count}</small>
      </h2>
      <IconButton label={translate('Добавить слой')} disabled={readOnly} onClick={() => core.input.onAdd()}>
        <PlusIcon />
      </IconButton>
    </div>
  );
}

function LayerContextBar() {
  const { modes } = useTimeline();
  const { mode, effect, isCurveOpen, isKeyEditorOpen } = useTimeline((state) => ({
    mode: state.mode,
    effect: state.effect,
    isCurveOpen: state.isCurveOpen,
    isKeyEditorOpen: state.isKeyEditorOpen,
  }));
  const title = useOwner((_, core) => titleOf({ mode, effect, isCurveOpen, isKeyEditorOpen }, core.layer()));
  // In `layer` mode the way back leads to all layers; in the deeper modes it leads to the tools of
  // the layer, and a button at the end goes to those tools directly.
  const isLayerMode = mode === 'layer';
  return (
    <div ref={scrollBack} className={styles.bar}>
      <IconButton label={translate(isLayerMode ? 'Все слои' : 'Назад к инструментам слоя')} onClick={modes.stepOut}>
        <CaretLeftIcon />
      </IconButton>
      <h2 className={styles.title} title={title}>
        {title}
      </h2>
      {isLayerMode ? (
        <LayerActions />
      ) : (
        <IconButton label={translate('Инструменты слоя')} onClick={modes.showLayerTools}>
          <StackIcon />
        </IconButton>
      )}
    </div>
  );
}

function ChosenLayersBar({ count }: { count: number }) {
  const { store } = useTimeline();
  const { onLayerSelection, onEditProperties, onAnimateLayers, onGroupLayers } = useOwner((input) => ({
    onLayerSelection: input.onLayerSelection,
    onEditProperties: input.onEditProperties,
    onAnimateLayers: input.onAnimateLayers,
    onGroupLayers: input.onGroupLayers,
  }));
  // One unlocked layer among the chosen is enough: with a locked `a` and an unlocked `b`, deleting
  // is offered. With nothing chosen there is no match and it is disabled.
  const canDelete = useOwner(({ layerSelection, project: { layers } }) =>
    layers.some(({ id, locked }) => !locked && layerSelection?.includes(id)),
  );
  /** Back to the list of layers, as from a single one. */
  function endChoice() {
    // The mode has to change as well: with only the choice cleared, a layer that is still selected
    // would bring up its own bar unless the list was open already.
    store.setState({ mode: 'layers', expanded: new Set() });
    onLayerSelection?.(null);
  }
  return (
    <div ref={scrollBack} className={styles.bar}>
      <IconButton label={translate('Отменить выбор слоёв')} onClick={endChoice}>
        <XIcon />
      </IconButton>
      <h2 className={classNames(styles.title, styles.count)}>{translate('Выбрано слоёв: {v0}', { v0: count })}</h2>
      <CopyOrDelete
        copyLabel={translate('Дублировать слои')}
        deleteLabel={translate('Удалить слои')}
        canCopy={count > 0}
        canDelete={canDelete}
      />
      <IconButton
        label={translate('Свойства')}
        disabled={!count || !onEditProperties}
        onClick={() => onEditProperties?.()}
      >
        <SlidersHorizontalIcon />
      </IconButton>
      <IconButton label={translate('Сгруппировать слои')} disabled={!count || !onGroupLayers} onClick={onGroupLayers}>
        <FolderSimplePlusIcon />
      </IconButton>
      <IconButton
        label={translate('Анимировать выбранные слои')}
        disabled={!count || !onAnimateLayers}
        onClick={onAnimateLayers}
      >
        <SparkleIcon />
      </IconButton>
    </div>
  );
}

/** On a phone the tools may have been scrolled when another bar comes; its way back stands at their start. */
function scrollBack(bar: HTMLElement | null): void {
  // As a ref it gets the bar when that is mounted and null when it goes. It must stay one function
  // outside the components: a new one for each rendering would make React call it again and scroll
  // the tools back every time.
  bar?.parentElement?.scrollTo({ left: 0 });
}

function titleOf(
  { mode, effect, isCurveOpen, isKeyEditorOpen }: Omit<OpenOnLayer, 'folded'>,
  layer: Layer | undefined,
): string {
  if (mode === 'layer') return layer?.name ?? '';
  if (mode === 'effects') {
    // The effect may be gone or not chosen, and its type may have no label; the title then falls
    // back on the general word for effects.
    const type = layer?.effects?.find(({ id }) => id === effect?.effectId)?.type;
    return translate((type && getEffectDefinition(type)?.label) || 'Эффекты');
  }
  // An open curve wins over an open key editor when both are set.
  return translate(isCurveOpen ? 'Кривая движения' : isKeyEditorOpen ? 'Управление ключом' : 'Перемещение и форма');
}
