/*
 * Renders a row of tools that shows only in an overview mode with a layer selected. It reads the
 * layer and the key mode from the owner and the layer's filter from the timeline's store; its
 * buttons change the filter through `modes` and ask the owner for the other key mode. The key
 * actions need selected keys, the `ae` mode and the right to edit, while the clip tools give way
 * when several layers are being chosen.
 */
import { ClockIcon } from '@phosphor-icons/react/dist/csr/Clock';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { ListBulletsIcon } from '@phosphor-icons/react/dist/csr/ListBullets';
import { ScissorsIcon } from '@phosphor-icons/react/dist/csr/Scissors';
import { splitTimeInLayer } from '#animation/document';
import { translate } from '#platform';
import { Button, IconButton, spokenName } from '#platform/ui';
import { KeyActions } from '../keys/KeyActions';
import { isOverviewMode } from './createModes';
import styles from './RevealToolbar.module.css';
import { useAtTime, useOwner, useTimeline } from './useTimeline';

/** Tools for the selected layer in time, and which of its properties show. */
export function RevealToolbar() {
  const { core, modes } = useTimeline();
  const { layerId, isChoosing, hasKeys, keyframeMode } = useOwner((input) => ({
    layerId: core.layer()?.id,
    isChoosing: input.layerSelection !== null,
    hasKeys: input.selectedKeys.length > 0 && !input.readOnly,
    keyframeMode: input.keyframeMode,
  }));
  const isOverview = useTimeline((state) => isOverviewMode(state.mode));
  // Filters are kept per layer; a layer without an entry shows all properties, so the first button
  // is the active one.
  const filter = useTimeline((state) => state.filters[layerId ?? '']);
  // This return stands below the hooks, as React needs them called in the same order in every
  // rendering.
  if (!isOverview || !layerId) return null;
  // The button shows the mode that is on, and a press asks for the other: with `ae` on it reads AE
  // and asks for `alight`.
  const [modeText, modeName] =
    keyframeMode === 'ae'
      ? ['AE', translate('Режим ключей: After Effects')]
      : ['Alight', translate('Режим ключей: Alight Motion')];
  return (
    <fieldset className={styles.bar} aria-label={translate('Свойства таймлайна')}>
      {keyframeMode === 'ae' && hasKeys && <KeyActions />}
      {!isChoosing && <ClipTools />}
      <IconButton
        label={translate('Все свойства')}
        active={!filter}
        aria-pressed={!filter}
        onClick={modes.showAllProperties}
      >
        <ListBulletsIcon />
      </IconButton>
      <IconButton
        label={translate('Анимированные свойства')}
        active={filter === 'animated'}
        aria-pressed={filter === 'animated'}
        onClick={() => modes.reveal({ animatedOnly: true, additive: false })}
      >
        <DiamondIcon />
      </IconButton>
      <Button
        kind="quiet"
        aria-label={spokenName(modeText, modeName)}
        data-tooltip={modeName}
        onClick={() => core.input.onKeyframeMode(keyframeMode === 'ae' ? 'alight' : 'ae')}
      >
        {modeText}
      </Button>
      <span aria-hidden="true" className={styles.hint}>
        P · S · R · T · A · U
      </span>
    </fieldset>
  );
}

function ClipTools() {
  const onLayerAction = useOwner((input) => input.onLayerAction);
  const isLocked = useOwner((_, core) => core.layer()?.locked);
  // Depends on the playhead: it is false where the layer can't be split at that time and undefined
  // without a layer, and both disable the button.
  const canSplit = useAtTime((time, { layer, input }) => {
    const selected = layer();
    return selected && splitTimeInLayer(selected, input.project.fps, time) !== undefined;
  });
  return (
    <>
      <Button
        kind="quiet"
        icon={<ScissorsIcon />}
        className={styles.clip}
        aria-label={spokenName(translate('Разрезать'), translate('Разрезать по курсору'))}
        data-tooltip={translate('Разрезать по курсору')}
        disabled={!onLayerAction || !canSplit}
        onClick={() => onLayerAction?.('split')}
      >
        {translate('Разрезать')}
      </Button>
      <Button
        kind="quiet"
        icon={<ClockIcon />}
        className={styles.clip}
        aria-label={spokenName(translate('Время слоя'), translate('Скорость и обрезка'))}
        data-tooltip={translate('Скорость и обрезка')}
        disabled={!onLayerAction || isLocked}
        onClick={() => onLayerAction?.('timing')}
      >
        {translate('Время слоя')}
      </Button>
      <span className={styles.separator} />
    </>
  );
}
