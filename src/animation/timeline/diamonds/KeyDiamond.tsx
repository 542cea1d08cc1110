import { type KeyboardEvent, memo, type PointerEvent, useRef } from 'react';
import { type AnimatableProperty, type Keyframe, keyEasingClass } from '#animation/document';
import { propertyLabel, translate } from '#app';
import { classNames } from '#app/ui';
import { followPointer } from '../followPointer';
import { useTimeline } from '../panel/useTimeline';
import { EasingGlyph } from './EasingGlyph';
import styles from './KeyDiamond.module.css';

interface KeyDiamondProps {
  layerId: string;
  layerName: string;
  isLocked: boolean;
  property: AnimatableProperty;
  shown: Keyframe;
  /** Pixels from the left edge of its track. */
  x: number;
  /** How far its target reaches to both sides, in pixels. */
  before: number;
  after: number;
  isActive: boolean;
  isAtPlayhead: boolean;
  /** Alone or with others. */
  selection: 'none' | 'one' | 'many';
  readOnly: boolean;
}

/** One key, to be chosen, dragged, eased and deleted. */
export const KeyDiamond = memo(function KeyDiamond({
  layerId,
  layerName,
  isLocked,
  property,
  shown,
  x,
  before,
  after,
  isActive,
  isAtPlayhead,
  selection,
  readOnly,
}: KeyDiamondProps) {
  const { core, keyDrag, modes, scrubbing, store } = useTimeline();
  const ref = { layerId, property, id: shown.id };
  const name = propertyLabel(property);
  const isSelected = selection !== 'none';
  /** A finger drags only a selected key; otherwise its press may become a scroll or a pinch, and chooses the key when it ends as a tap. */
  const choosesByClick = useRef(false);

  function onPointerDown(event: PointerEvent<HTMLButtonElement>) {
    const isTouch = event.pointerType === 'touch';
    if (!isTouch) event.stopPropagation();
    choosesByClick.current = isTouch && !isSelected;
    if (event.button !== 0 || !event.isPrimary) return;
    // The press gives the focus itself, at the right moment.
    event.preventDefault();
    const { currentTarget: button, pointerId, clientX, altKey, shiftKey, ctrlKey, metaKey } = event;
    const focus = () => button.focus({ preventScroll: true });
    const press = { ref, key: shown, x: clientX, altKey, shiftKey, hasCommand: ctrlKey || metaKey, focus };
    if (!choosesByClick.current && !keyDrag.press(press)) return;
    // Not every phone asks for a menu by itself.
    const held = isTouch ? setTimeout(openByHolding, menuPressMs) : undefined;
    function openByHolding() {
      scrubbing.dropScrub();
      if (!isSelected) modes.goToKey(ref, shown);
      openMenu(clientX, event.clientY);
      // The finger now rests on the menu, and lifting it must choose nothing there.
      button.addEventListener('touchend', (end) => end.cancelable && end.preventDefault(), { once: true });
    }
    followPointer(button, pointerId, {
      onMove: (move) => keyDrag.move(move.clientX, move.shiftKey),
      onEnd(isLifted) {
        clearTimeout(held);
        if (isLifted) keyDrag.release();
        else keyDrag.cancel();
      },
    });
  }

  function openMenu(x: number, y: number) {
    if (keyDrag.letGo()) store.setState({ keyMenu: { x, y, ref } });
  }

  function onKeyDown(event: KeyboardEvent) {
    const frames = event.shiftKey ? 10 : 1;
    const reactions: Record<string, () => void> = {
      ArrowLeft: () => keyDrag.nudge(ref, shown, -frames),
      ArrowRight: () => keyDrag.nudge(ref, shown, frames),
      Delete: () => keyDrag.remove(ref),
      Backspace: () => keyDrag.remove(ref),
      ...(isSelected && {
        Escape() {
          core.input.onKey(null);
          core.input.onKeys?.([]);
        },
      }),
    };
    const react = keyDrag.isOpen() ? () => event.key === 'Escape' && keyDrag.cancel() : reactions[event.key];
    if (!react) return;
    event.preventDefault();
    event.stopPropagation();
    react();
  }

  return (
    <button
      type="button"
      data-key-id={shown.id}
      data-track
      className={classNames(
        styles.key,
        isActive && styles.active,
        isActive && isAtPlayhead && styles.here,
        isSelected && styles.selected,
        selection === 'many' && styles.many,
      )}
      style={{ left: x - before, width: before + after }}
      aria-label={translate('{v0}, {v1}, ключ {v2} с', { v0: layerName, v1: name, v2: shown.time.toFixed(2) })}
      aria-description={translate(
        isLocked
          ? 'Слой заблокирован'
          : readOnly
            ? 'Только просмотр'
            : 'Нажмите для выбора или перетащите для перемещения. Стрелки — один кадр, Shift — десять.',
      )}
      aria-pressed={isSelected}
      data-tooltip={translate('{v0} · {v1} с', { v0: name, v1: shown.time.toFixed(2) })}
      onFocus={() => core.input.onTime(shown.time)}
      onPointerDown={onPointerDown}
      onKeyDown={onKeyDown}
      onClick={({ detail }) => {
        // The mouse has done its work before the click.
        if (!detail || choosesByClick.current) modes.goToKey(ref, shown);
      }}
      onContextMenu={(event) => {
        event.preventDefault();
        if (!isSelected) modes.goToKey(ref, shown);
        openMenu(event.clientX, event.clientY);
      }}
    >
      <span className={styles.plate} style={{ left: before }}>
        <EasingGlyph easing={keyEasingClass(shown)} />
      </span>
    </button>
  );
});

/** How long a finger rests on a key until its menu opens. */
const menuPressMs = 500;
