import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { LockSimpleIcon } from '@phosphor-icons/react/dist/csr/LockSimple';
import { LockSimpleOpenIcon } from '@phosphor-icons/react/dist/csr/LockSimpleOpen';
import { type PointerEvent, useRef } from 'react';
import { translate } from '#platform';
import { classNames, IconButton, passFocusFrom, remembered } from '#platform/ui';
import { followPointer } from '../followPointer';
import type { LayerTimePart, TimelineParticipant } from '../panel/TimelineOwner';
import { useTimeline } from '../panel/useTimeline';
import { EyeButton } from './EyeButton';
import { LayerBar } from './LayerBar';
import type { LayerLook } from './LayerLook';
import styles from './Lines.module.css';
import { ParticipantDots } from './ParticipantDots';
import { Strip } from './Strip';
import { useLayerPress } from './useLayerPress';

interface LayerLineProps extends LayerLook {
  top: number;
  height: number;
  /** The length of the tracks, in pixels. */
  length: number;
  pixelsPerSecond: number;
  isExpanded: boolean;
  isSelected: boolean;
  /** Whether layers are being chosen together. */
  isChoosing: boolean;
  canLock: boolean;
  readOnly: boolean;
  /** On a phone there is room for three things only. */
  isNarrow: boolean;
  participants?: readonly TimelineParticipant[];
}

/** One layer among all, with its time. */
export const LayerLine = remembered(function LayerLine({
  top,
  height,
  length,
  pixelsPerSecond,
  isExpanded,
  isSelected,
  isChoosing,
  canLock,
  readOnly,
  isNarrow,
  participants,
  ...layer
}: LayerLineProps) {
  const { core, modes, store, barDrag, choice } = useTimeline();
  const isMovable = !readOnly && !layer.locked && !!core.input.onDragLayerTime;
  const focus = () => {
    modes.focusLayer(layer.id);
    if (core.input.selectedKeys.length) core.input.onSelectKeys([]);
  };
  const press = useLayerPress(layer.id, focus);
  const lockText = translate(layer.locked ? 'Разблокировать слой' : 'Заблокировать слой');

  /** Whether the last press took the bar in hand, and has said what it means before its click comes. */
  const isTaken = useRef(false);

  /** A mouse takes the layer through time. Fingers move the tracks, as everywhere, and only layers that are chosen together, as one is by resting on its bar. */
  function takeBar(event: PointerEvent<HTMLElement>) {
    const { currentTarget: bar, target, pointerType, clientX, shiftKey, ctrlKey, metaKey } = event;
    const held = { shiftKey, ctrlKey, metaKey };
    isTaken.current = false;
    if (pointerType === 'touch' && !(isChoosing && isSelected)) return choice.pressBar(event);
    if (!isMovable || event.button !== 0) return;
    // The area around the lines hears of every finger, of which two zoom.
    if (pointerType !== 'touch') event.stopPropagation();
    if (!barDrag.press(layer, partOf(target as HTMLElement), clientX)) return;
    isTaken.current = true;
    // As for keys, the bar itself may leave the page meanwhile.
    followPointer(bar.closest<HTMLElement>('[data-lines]') ?? bar, event, {
      onMove: (move) => barDrag.move(move.clientX, move.shiftKey),
      onEnd(isLifted) {
        if (!isLifted) return barDrag.cancel();
        if (!barDrag.release()) choice.clickBar(layer.id, held, focus);
        // Layers that were dragged together stay chosen.
        else if (!isChoosing) focus();
      },
    });
  }

  function toggleExpanded() {
    const expanded = new Set(store.getState().expanded);
    if (isExpanded) expanded.delete(layer.id);
    else expanded.add(layer.id);
    store.setState({ expanded, ...(layer.id === core.input.selected && { folded: isExpanded ? layer.id : null }) });
  }

  /** A line also leaves the page when it is scrolled away. */
  const passFocusOnceDeleted = (line: HTMLElement | null) => () => {
    if (line && !core.input.project.layers.some(({ id }) => id === layer.id)) passFocusFrom(line);
  };

  return (
    <div
      ref={passFocusOnceDeleted}
      data-line
      className={classNames(styles.line, isSelected && styles.selected)}
      style={{ top, height }}
    >
      <div className={styles.labels}>
        <IconButton
          label={`${translate('Свойства')} · ${layer.name}`}
          data-tooltip={translate('Свойства')}
          className={styles.disclosure}
          aria-expanded={isExpanded}
          onClick={toggleExpanded}
        >
          {isExpanded ? <CaretDownIcon /> : <CaretRightIcon />}
        </IconButton>
        <EyeButton layer={layer} isChoosing={isChoosing} isChosen={isSelected} readOnly={readOnly} />
        {!isNarrow && (
          <IconButton
            label={`${lockText} · ${layer.name}`}
            data-tooltip={lockText}
            disabled={!canLock}
            onClick={() => core.input.onToggleLock?.(layer.id)}
          >
            {layer.locked ? <LockSimpleIcon weight="fill" /> : <LockSimpleOpenIcon />}
          </IconButton>
        )}
        <button
          type="button"
          className={styles.name}
          aria-label={translate('Открыть слой {v0}', { v0: layer.name })}
          data-tooltip="cut"
          {...press}
        >
          <span className={styles.swatch} style={{ background: layer.color }} />
          <span className={styles.text}>{layer.name}</span>
          {isNarrow && layer.locked && <LockSimpleIcon size={14} weight="fill" />}
        </button>
        <ParticipantDots participants={participants} />
      </div>
      <Strip length={length} className={styles.bars}>
        <LayerBar
          layer={layer}
          pixelsPerSecond={pixelsPerSecond}
          isSelected={isSelected}
          data-track
          data-tooltip="false"
          isMovable={isMovable}
          onPointerDown={takeBar}
          onPointerUp={() => choice.liftFromBar(layer.id)}
          onContextMenu={(event) => event.preventDefault()}
          aria-label={`${translate('Время слоя')} · ${layer.name}`}
          onClick={(event) => {
            if (!event.detail || !isTaken.current) choice.clickBar(layer.id, event, focus);
          }}
        />
      </Strip>
    </div>
  );
});

function partOf({ dataset }: HTMLElement): LayerTimePart {
  return dataset.part === 'in' || dataset.part === 'out' ? dataset.part : 'whole';
}
