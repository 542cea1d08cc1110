/*
 * Lays the keys of the picked parameter out along the time axis and turns presses, drags and
 * keyboard input into calls of effectKeys, which holds the drag and the selection. A mouse press
 * goes to it at once and can become a drag. A touch on a key that isn't selected waits for the
 * click and only selects, so a second touch is needed to move it. Focus on a key takes the
 * playhead there.
 */
import { type KeyboardEvent, type PointerEvent, useRef } from 'react';
import { isKeyOnFrame, type Keyframe, keyEasingClass } from '#animation/document';
import { translate } from '#app';
import { classNames } from '#app/ui';
import { EasingGlyph } from '../../diamonds/EasingGlyph';
import styles from '../../diamonds/KeyDiamond.module.css';
import { followPointer } from '../../followPointer';
import { useAtTime, useTimeline } from '../../panel/useTimeline';
import { effectLabel } from '../findInCatalogue';
import type { PickedParameter } from './createEffectKeys';
import { usePickedParameter } from './usePickedParameter';

interface EffectKeyTrackProps {
  /**
   * Turns seconds into the position of a key: at 100, a key at 2 seconds lies at 200.
   */
  pixelsPerSecond: number;
  /** Seconds; keys outside stay out of the page. */
  from: number;
  to: number;
}

/** The keys of the picked parameter that are in view. */
export function EffectKeyTrack({ pixelsPerSecond, from, to }: EffectKeyTrackProps) {
  // Without a picked parameter nothing is drawn.
  const picked = usePickedParameter();
  return picked?.track
    .filter(({ time }) => time >= from && time <= to)
    .map((key) => <EffectKey key={key.id} picked={picked} shown={key} x={key.time * pixelsPerSecond} />);
}

/** How far the target of a key reaches to both sides, in pixels. */
const reach = 16;

function EffectKey({ picked, shown, x }: { picked: PickedParameter; shown: Keyframe; x: number }) {
  const { core, effectKeys } = useTimeline();
  const { layer, effect, parameter, keyId } = picked;
  const isSelected = keyId === shown.id;
  const isHere = useAtTime((time) => isKeyOnFrame(shown, time, core.input.project.fps));
  const names = { v0: layer.name, v1: translate(effectLabel(effect.type)), v2: translate(parameter.label) };

  /** As for the keys of properties. */
  const choosesByClick = useRef(false);

  function onPointerDown(event: PointerEvent<HTMLButtonElement>) {
    const isTouch = event.pointerType === 'touch';
    if (!isTouch) event.stopPropagation();
    // Set before the returns below, because the click that follows reads it.
    choosesByClick.current = isTouch && !isSelected;
    if (event.button !== 0 || !event.isPrimary) return;
    // The press gives the focus itself, before a drag can begin.
    event.preventDefault();
    // Such a touch gets neither focus nor a drag here; the click picks the key.
    if (choosesByClick.current) return;
    const { currentTarget: button, pointerId, clientX } = event;
    // The prevented default would have given the focus. It has to be given by hand, and that also
    // moves the playhead through onFocus.
    button.focus({ preventScroll: true });
    // The pointer is followed only if press agrees. Lifting it keeps the move, and any other end
    // cancels it.
    if (effectKeys.press(shown, clientX))
      followPointer(button, pointerId, {
        onMove: (move) => effectKeys.move(move.clientX),
        onEnd: (isLifted) => (isLifted ? effectKeys.release() : effectKeys.cancel()),
      });
  }

  function onKeyDown(event: KeyboardEvent) {
    const frames = event.shiftKey ? 10 : 1;
    const reactions: Record<string, () => void> = {
      ArrowLeft: () => effectKeys.nudge(shown, -frames),
      ArrowRight: () => effectKeys.nudge(shown, frames),
      Delete: () => effectKeys.remove(shown),
      Backspace: () => effectKeys.remove(shown),
      ...(isSelected && { Escape: () => effectKeys.selectKey(null) }),
    };
    // During a drag every key gets a reaction, so all are swallowed here, but only Escape does
    // something: it cancels the drag. Otherwise Escape works on a selected key alone, and keys not
    // in the table go on to the page.
    const react = effectKeys.isDragging() ? () => event.key === 'Escape' && effectKeys.cancel() : reactions[event.key];
    if (!react) return;
    event.preventDefault();
    // Keeps Delete or an arrow from also reaching handlers further up.
    event.stopPropagation();
    react();
  }

  // The button is 32 pixels wide around the key: at x = 200 it starts at 184, and the plate sits
  // 16 pixels inside. A click from the keyboard has a detail of 0 and no press before it, so it
  // picks the key itself.
  return (
    <button
      type="button"
      data-track
      className={classNames(styles.key, styles.active, isHere && styles.here, isSelected && styles.selected)}
      style={{ left: x - reach, width: 2 * reach }}
      aria-label={translate('{v0}, {v1}, {v2}, ключ {v3} с', { ...names, v3: shown.time.toFixed(2) })}
      aria-description={translate(
        layer.locked
          ? 'Слой заблокирован'
          : isSelected
            ? 'Удерживайте и перетаскивайте. Стрелки — один кадр, Shift — десять.'
            : 'Нажмите, чтобы выбрать. Повторное нажатие с удержанием перемещает ключ.',
      )}
      aria-pressed={isSelected}
      onFocus={() => core.input.onTime(shown.time)}
      onPointerDown={onPointerDown}
      onKeyDown={onKeyDown}
      onClick={({ detail }) => {
        // The mouse has done its work before the click.
        if (!detail || choosesByClick.current) effectKeys.pickKey(shown);
      }}
    >
      <span className={styles.plate} style={{ left: reach }}>
        <EasingGlyph easing={keyEasingClass(shown)} />
      </span>
    </button>
  );
}
