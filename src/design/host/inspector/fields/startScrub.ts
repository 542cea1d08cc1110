import type { PointerEvent } from 'react';
import { clamp } from '#basics';
import { isDrag, swallowClick } from '#platform';
import type { ValueEdit } from './ValueEdit';

/** From a press on a number's name: the mouse adds one for each pixel, with Shift ten. Fingers scroll instead. */
export function startScrub(
  { pointerType, button, pointerId, clientX, currentTarget }: PointerEvent<HTMLElement>,
  value: number,
  edit: ValueEdit<number>,
  { min, max }: { min: number; max: number },
): void {
  if (pointerType !== 'mouse' || button !== 0) return;
  const name: HTMLElement = currentTarget;
  const listening = new AbortController();
  const { signal } = listening;
  /** With parts of a pixel, in which slow hands and zoomed pages count. */
  let way = 0;
  let lastX = clientX;
  let isMoved = false;

  function end(finish: () => void): void {
    listening.abort();
    if (!isMoved) return;
    finish();
    // The press was no wish to type.
    swallowClick();
  }

  name.setPointerCapture(pointerId);
  name.addEventListener(
    'pointermove',
    (event) => {
      if (!isMoved && !isDrag(event.clientX - clientX, 0, false)) return;
      isMoved = true;
      way += (event.clientX - lastX) * (event.shiftKey ? 10 : 1);
      lastX = event.clientX;
      edit.show(clamp(value + Math.round(way), min, max));
    },
    { signal },
  );
  name.addEventListener('pointerup', () => end(edit.finish), { signal });
  // Also when the browser opens its menu, which takes the pointer without a word.
  name.addEventListener('lostpointercapture', () => end(edit.cancel), { signal });
  addEventListener(
    'keydown',
    (event) => {
      if (event.key !== 'Escape') return;
      event.stopPropagation();
      end(edit.cancel);
    },
    { signal, capture: true },
  );
}
