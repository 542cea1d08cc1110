import type { PointerEvent } from 'react';
import { swallowClick } from '../gestures/swallowClick';

/** For what lies over the whole page: a press on itself, beside what it shows, closes that, and a finger presses nothing below with it. */
export function closeBeside(onClose: () => void) {
  return ({ target, currentTarget, pointerType }: PointerEvent) => {
    if (target !== currentTarget) return;
    if (pointerType !== 'mouse') swallowClick();
    onClose();
  };
}
