import { type MouseEvent, type PointerEvent, useRef } from 'react';
import { isDrag } from '../gestures/isDrag';

interface BarDragRules {
  /** Whether a pointer that has left its press goes along the bar; until then it taps. */
  isAlong(dx: number, dy: number): boolean;
  /** How far beside, and above or below, the bar a release still chooses. */
  reach: { x: number; y: number };
  /** A drag that began with a press at `pressedX` has come to `clientX`, both in the window. */
  onDrag(clientX: number, pressedX: number): void;
  /** The drag is over; it chooses nothing when it was cancelled or let go far away. */
  onEnd(chooses: boolean, clientX: number): void;
}

interface Press {
  pointerId: number;
  x: number;
  y: number;
  isDragging: boolean;
}

/** Lets people slide along a bar to choose. Spread `handlers` onto the bar, and ask `isTap` before a click counts. */
export function useBarDrag({ isAlong, reach, onDrag, onEnd }: BarDragRules) {
  const press = useRef<Press | null>(null);
  const ignoresNextClick = useRef(false);

  function end(event: PointerEvent<HTMLElement>, isRelease: boolean) {
    const ended = press.current;
    if (ended?.pointerId !== event.pointerId) return;
    press.current = null;
    if (ended.isDragging || !isRelease) ignoresNextClick.current = true;
    if (!ended.isDragging) return;
    const bar = event.currentTarget;
    if (bar.hasPointerCapture(event.pointerId)) bar.releasePointerCapture(event.pointerId);
    onEnd(isRelease && isWithin(bar.getBoundingClientRect(), reach, event), event.clientX);
  }

  const handlers = {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      if (press.current || !event.isPrimary || event.button !== 0 || !isOnEnabledItem(event.target)) return;
      ignoresNextClick.current = false;
      press.current = { pointerId: event.pointerId, x: event.clientX, y: event.clientY, isDragging: false };
    },
    onPointerMove(event: PointerEvent<HTMLElement>) {
      const moved = press.current;
      if (moved?.pointerId !== event.pointerId) return;
      if (!moved.isDragging) {
        const [dx, dy] = [event.clientX - moved.x, event.clientY - moved.y];
        if (!isDrag(dx, dy, event.pointerType === 'touch') || !isAlong(dx, dy)) return;
        moved.isDragging = true;
        event.currentTarget.setPointerCapture(event.pointerId);
      }
      onDrag(event.clientX, moved.x);
    },
    onPointerUp: (event: PointerEvent<HTMLElement>) => end(event, true),
    onPointerCancel: (event: PointerEvent<HTMLElement>) => end(event, false),
    onPointerLeave(event: PointerEvent<HTMLElement>) {
      if (!press.current?.isDragging) end(event, false);
    },
    onLostPointerCapture(event: PointerEvent<HTMLElement>) {
      // A button that a finger pressed loses the finger to the bar when the drag begins.
      if (event.target === event.currentTarget) end(event, false);
    },
  };

  /** False for the click that the browser sends after a drag. Keys always count. */
  function isTap(event: MouseEvent): boolean {
    if (!event.detail || !ignoresNextClick.current) return true;
    ignoresNextClick.current = false;
    return false;
  }

  return { handlers, isTap };
}

function isOnEnabledItem(target: EventTarget): boolean {
  return target instanceof Element && target.closest('button[data-item-id]:enabled') !== null;
}

function isWithin(bar: DOMRect, reach: { x: number; y: number }, { clientX: x, clientY: y }: PointerEvent): boolean {
  return x >= bar.left - reach.x && x <= bar.right + reach.x && y >= bar.top - reach.y && y <= bar.bottom + reach.y;
}
