import { type PointerEvent, type KeyboardEvent as ReactKeyboardEvent, useRef } from 'react';
import { type Keyframe, keyEasingClass } from '#animation/document';
import { isWalking } from '#platform';
import { classNames, removeWithFocus } from '#platform/ui';
import { followPointer } from '../followPointer';
import { useTimeline } from '../panel/useTimeline';
import type { KeyPress } from './createKeyDrag';
import { EasingGlyph } from './EasingGlyph';
import { isForEditor } from './isForEditor';
import styles from './KeyDiamond.module.css';

/** What a hand can do to the key. */
interface KeyHands {
  /** Tells whether a drag begins. */
  press(press: Omit<KeyPress, 'ref' | 'key'>): boolean;
  /** Whether a key is being dragged. */
  isOpen(): boolean;
  move(x: number, isSnapping: boolean): void;
  release(): void;
  cancel(): void;
  /** Selects the key alone and brings the playhead to it. */
  choose(): void;
  deselect(): void;
  nudge(frames: number): void;
  remove(): void;
}

export interface KeyDiamondProps {
  shown: Keyframe;
  /** Pixels from the left edge of its track. */
  x: number;
  /** How far its target reaches to both sides, in pixels. */
  before: number;
  after: number;
  /** Alone or with others. */
  selection: 'none' | 'one' | 'many';
  /** Its name, like the other texts in the current language. */
  label: string;
  description: string;
  tooltip?: string;
  hands: KeyHands;
  /** Opens a menu at a place of the window. */
  onMenu?(x: number, y: number): void;
}

/** One key in its track. */
export function KeyDiamond({
  shown,
  x,
  before,
  after,
  selection,
  label,
  description,
  tooltip,
  hands,
  onMenu,
}: KeyDiamondProps) {
  const { core, scrubbing } = useTimeline();
  const isSelected = selection !== 'none';
  /** A finger drags only a selected key; otherwise its press may become a scroll or a pinch, and chooses the key when it ends as a tap. */
  const choosesByClick = useRef(false);

  function goTo(button: HTMLElement) {
    button.focus({ preventScroll: true });
    core.input.onTime(shown.time);
  }

  function onPointerDown(event: PointerEvent<HTMLButtonElement>) {
    const isTouch = event.pointerType === 'touch';
    if (!isTouch) event.stopPropagation();
    choosesByClick.current = isTouch && !isSelected;
    if (event.button !== 0 || !event.isPrimary) return;
    // The press gives the focus itself, at the right moment.
    event.preventDefault();
    const { currentTarget: button, clientX, clientY, altKey, shiftKey, ctrlKey, metaKey } = event;
    const focus = () => goTo(button);
    const press = { x: clientX, altKey, shiftKey, hasCommand: ctrlKey || metaKey, focus };
    if (choosesByClick.current ? !onMenu : !hands.press(press)) return;
    // Not every phone asks for a menu by itself.
    const held = isTouch && onMenu ? setTimeout(openByHolding, menuPressMs) : undefined;
    function openByHolding() {
      if (!scrubbing.dropScrub()) return;
      focus();
      onMenu?.(clientX, clientY);
      // The finger now rests on the menu, and lifting it must choose nothing there.
      button.addEventListener('touchend', (end) => end.cancelable && end.preventDefault(), { once: true });
    }
    // The diamond itself may leave its place among the others, or the page, while the key moves. All lines stay, and the
    // area around them hears of every finger, of which two zoom.
    followPointer(button.closest<HTMLElement>('[data-lines]') ?? button, event, {
      onMove(move) {
        clearTimeout(held);
        hands.move(move.clientX, move.shiftKey);
      },
      onEnd(isLifted) {
        clearTimeout(held);
        if (isLifted) hands.release();
        else hands.cancel();
      },
    });
  }

  function onKeyDown(event: ReactKeyboardEvent<HTMLElement>) {
    const { currentTarget } = event;
    const frames = event.shiftKey ? 10 : 1;
    const reactions: Record<string, () => void> = {
      ArrowLeft: () => hands.nudge(-frames),
      ArrowRight: () => hands.nudge(frames),
      Delete: () => removeWithFocus(currentTarget, hands.remove),
      Backspace: () => removeWithFocus(currentTarget, hands.remove),
      ...(isSelected && { Escape: hands.deselect }),
    };
    const react = hands.isOpen() ? () => event.key === 'Escape' && hands.cancel() : reactions[event.key];
    if (!react || (!hands.isOpen() && isForEditor(event))) return;
    if (!isSelected && !hands.isOpen() && !isWalking()) return pressSelected(event);
    event.preventDefault();
    event.stopPropagation();
    react();
  }

  return (
    <button
      type="button"
      data-key-id={shown.id}
      data-own-keys
      data-track
      className={classNames(styles.key, isSelected && styles.selected, selection === 'many' && styles.many)}
      style={{ left: x - before, width: before + after, ['--middle' as string]: `${before}px` }}
      aria-label={label}
      aria-description={description}
      aria-pressed={isSelected}
      data-tooltip={tooltip}
      // Whoever walks here by keyboard takes the playhead along. A focus that comes back, to the window or from a dialog, moves nothing.
      onFocus={({ relatedTarget }) =>
        relatedTarget?.closest('[data-line], [data-key-id]') && core.input.onTime(shown.time)
      }
      onPointerDown={onPointerDown}
      onKeyDown={onKeyDown}
      onClick={({ detail, currentTarget }) => {
        // The mouse has done its work before the click.
        if (detail && !choosesByClick.current) return;
        goTo(currentTarget);
        hands.choose();
      }}
      onContextMenu={(event) => {
        if (!onMenu) return;
        event.preventDefault();
        goTo(event.currentTarget);
        onMenu(event.clientX, event.clientY);
      }}
    >
      {isSelected && <EasingGlyph easing={keyEasingClass(shown)} />}
    </button>
  );
}

/**
 * The focus stays on the key that was clicked last. Whoever has selected another one since means that, and whoever has chosen layers means those, which
 * is the editor's to answer.
 */
function pressSelected(event: ReactKeyboardEvent): void {
  const selected = document.querySelector('[data-key-id][aria-pressed="true"]');
  if (!selected) return;
  event.stopPropagation();
  if (!selected.dispatchEvent(new KeyboardEvent(event.type, event.nativeEvent))) event.preventDefault();
}

/** How long a finger rests on a key until its menu opens. */
const menuPressMs = 500;
