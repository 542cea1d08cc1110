/*
 * Runs an edit through `onAdjust` as a start, updates, and a commit or cancel. `open` asks for the
 * values to work from; a drag then reckons each update from those values and the whole travel, not
 * from the update before, so rounding doesn't add up. `endDrag` holds the function that ends the
 * running drag: Escape, the cancel event and unmounting reach it there, and while it is set no
 * other edit opens.
 */
import { type KeyboardEvent, type PointerEvent, useEffect, useRef, useState } from 'react';
import { followPointer } from '../followPointer';
import { draggedPadValues, type PropertyValues, withinRange } from './padValues';
import type { ValueAdjustPadProps } from './ValueAdjustPad';

/** What a drag and the arrow keys do on the pad. Each drag and each key press is one edit. */
export function usePadDrag({ pose, properties, composition, onAdjust }: ValueAdjustPadProps) {
  const [isAdjusting, setAdjusting] = useState(false);
  const endDrag = useRef<((isLifted: boolean) => void) | null>(null);

  /** Opens an edit and tells the values to work from; nothing when the layer can't be changed. */
  function open(edited: typeof properties): PropertyValues | undefined {
    if (pose.locked || endDrag.current) return undefined;
    const shown = Object.fromEntries(edited.map((property) => [property, pose[property]]));
    const answer = onAdjust?.(pose.id, shown, 'start');
    // A property missing from the answer starts at its value in the pose; without an answer there
    // is no edit at all.
    return answer && Object.fromEntries(edited.map((property) => [property, answer[property] ?? pose[property]]));
  }

  function onPointerDown(event: PointerEvent<HTMLElement>) {
    if (event.button !== 0) return;
    const start = open(properties);
    if (!start) return;
    event.preventDefault();
    const { currentTarget, clientX, clientY } = event;
    currentTarget.focus({ preventScroll: true });
    const { width, height } = currentTarget.getBoundingClientRect();
    let latest: PropertyValues | undefined;

    const letGo = followPointer(currentTarget, event, {
      onMove(moved) {
        const [dx, dy] = [moved.clientX - clientX, moved.clientY - clientY];
        const travel = { dx, dy, isFine: moved.shiftKey };
        latest = draggedPadValues(start, properties, travel, { width, height }, composition);
        setAdjusting(true);
        onAdjust?.(pose.id, latest, 'update');
      },
      onEnd: end,
    });

    function end(isLifted: boolean) {
      letGo();
      endDrag.current = null;
      setAdjusting(false);
      // A press without a move has no `latest`, so it is cancelled and nothing is committed.
      if (isLifted && latest) onAdjust?.(pose.id, latest, 'commit');
      else onAdjust?.(pose.id, start ?? {}, 'cancel');
    }
    endDrag.current = end;
  }

  function onKeyDown(event: KeyboardEvent) {
    const isUpright = event.key === 'ArrowUp' || event.key === 'ArrowDown';
    const sign = directions[event.key];
    // Nothing can be deleted here, and whoever tries doesn't mean the layer.
    const deletes = event.key === 'Delete' || event.key === 'Backspace';
    // Escape without a drag, and keys that mean nothing here, go on to whoever listens further up.
    if (event.key === 'Escape' ? !endDrag.current : !sign && !deletes) return;
    event.preventDefault();
    event.stopPropagation();
    if (deletes) return;
    if (!sign) return endDrag.current?.(false);
    // With two properties the upright arrows change the second; a pad with one property takes all
    // four arrows for it.
    const property = properties[isUpright && properties.length > 1 ? 1 : 0];
    const start = open([property])?.[property];
    if (start === undefined) return;
    // Shift makes a step ten times larger, though it makes a drag finer: ArrowRight adds 1 or 10
    // to `x`, and 0.01 or 0.1 to `scaleX`.
    const step = (property === 'scaleX' || property === 'scaleY' ? 0.01 : 1) * (event.shiftKey ? 10 : 1);
    onAdjust?.(pose.id, { [property]: withinRange(property, start + sign * step) }, 'commit');
  }

  useEffect(() => {
    const cancel = () => endDrag.current?.(false);
    addEventListener('brindlarc-editor-gesture-cancel', cancel);
    return () => {
      removeEventListener('brindlarc-editor-gesture-cancel', cancel);
      cancel();
    };
  }, []);

  return { isAdjusting, onPointerDown, onKeyDown };
}

const directions: Record<string, 1 | -1> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 };
