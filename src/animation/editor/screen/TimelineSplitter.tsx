/*
 * Turns drags, keys and double clicks on a separator into a timeline height. A drag writes its
 * passing heights to the editor's store alone, and its release hands the result to the workspace
 * settings; keys and double clicks go to the settings at once. The pointer handlers and the window
 * listeners share the drag ref: whoever ends a drag clears it, so later events of the same pointer
 * do nothing.
 */
import { type KeyboardEvent, type PointerEvent, useEffect, useRef } from 'react';
import { clamp } from '#basics';
import { isDrag, translate } from '#platform';
import { useEditor } from '../useEditor';
import {
  defaultWorkspaceSettings,
  greatestTimelineHeight,
  leastTimelineHeight,
  workspaceSettings,
} from '../workspace/WorkspaceSettings';
import styles from './TimelineSplitter.module.css';

const { desktopTimelineHeight: usualHeight } = defaultWorkspaceSettings;

/** The upper edge of the timeline, which people drag to make it taller. A drag that is interrupted changes nothing. */
export function TimelineSplitter() {
  const { store } = useEditor();
  const height = useEditor(({ timelineHeight }) => timelineHeight);
  const drag = useRef<{ pointerId: number; y: number; height: number; hasMoved: boolean } | null>(null);

  const show = (timelineHeight: number) => store.setState({ timelineHeight });
  const keep = (next: number) => workspaceSettings.update({ desktopTimelineHeight: next });

  useEffect(() => {
    function cancel() {
      if (drag.current) store.setState({ timelineHeight: drag.current.height });
      drag.current = null;
    }
    function cancelOnEscape(event: globalThis.KeyboardEvent) {
      if (event.key !== 'Escape' || !drag.current) return;
      event.preventDefault();
      cancel();
    }
    addEventListener('blur', cancel);
    // Listens in the capture phase, so Escape ends a drag before handlers deeper in the page get
    // the key. The removal has to pass the same flag, or the listener would stay.
    addEventListener('keydown', cancelOnEscape, true);
    return () => {
      cancel();
      removeEventListener('blur', cancel);
      removeEventListener('keydown', cancelOnEscape, true);
    };
  }, [store]);

  function press(event: PointerEvent<HTMLElement>) {
    if (event.button !== 0 || drag.current) return;
    event.preventDefault();
    event.currentTarget.setPointerCapture(event.pointerId);
    drag.current = { pointerId: event.pointerId, y: event.clientY, height, hasMoved: false };
  }

  function move({ pointerId, pointerType, clientY }: PointerEvent) {
    const held = drag.current;
    if (held?.pointerId !== pointerId) return;
    // Once a movement counts as a drag it stays one, so the edge still follows a pointer that
    // returns to its start.
    held.hasMoved ||= isDrag(0, clientY - held.y, pointerType === 'touch');
    // Upwards means a smaller clientY: pressed at y 500 with a height of 300, a pointer at 460
    // asks for 300 + 500 - 460 = 340.
    if (held.hasMoved) show(fittingHeight(held.height + held.y - clientY));
  }

  function end({ pointerId, type }: PointerEvent) {
    if (drag.current?.pointerId !== pointerId) return;
    // The browser sends pointerup before lostpointercapture. Clearing the drag below keeps that
    // second event from putting the old height back.
    if (type === 'pointerup') keep(height);
    else show(drag.current.height);
    drag.current = null;
  }

  function moveByKey(event: KeyboardEvent) {
    const next = { ArrowUp: height + 20, ArrowDown: height - 20, Home: usualHeight }[event.key];
    if (next === undefined) return;
    event.preventDefault();
    event.stopPropagation();
    keep(fittingHeight(next));
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a line can't be dragged
    <div
      role="separator"
      aria-orientation="horizontal"
      aria-label={translate('Высота таймлайна')}
      aria-valuemin={leastTimelineHeight}
      aria-valuemax={greatestTimelineHeight}
      aria-valuenow={height}
      tabIndex={0}
      title={translate('Потяните, чтобы изменить высоту таймлайна. Двойной клик — сброс.')}
      className={styles.splitter}
      onPointerDown={press}
      onPointerMove={move}
      onPointerUp={end}
      onPointerCancel={end}
      onLostPointerCapture={end}
      onDoubleClick={() => keep(usualHeight)}
      onKeyDown={moveByKey}
    />
  );
}

/** Leaves room for everything else in the window. */
function fittingHeight(height: number): number {
  // A window 800 high allows 800 - 420 = 380 at most, if that lies between the two constants. In a
  // very low window the difference can even be negative, and the outer max keeps the upper bound
  // from falling below the lower one.
  const greatest = Math.max(leastTimelineHeight, Math.min(greatestTimelineHeight, innerHeight - 420));
  return Math.round(clamp(height, leastTimelineHeight, greatest));
}
