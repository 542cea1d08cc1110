import { type RefObject, useEffect, useRef } from 'react';
import { swallowTouch } from '../gestures/swallowClick';

/** Calls `onPress` when something outside the element is pressed, for as long as `isWatching`. */
export function useOutsidePress(element: RefObject<Element | null>, isWatching: boolean, onPress: () => void): void {
  const press = useRef(onPress);
  press.current = onPress;
  useEffect(() => {
    if (!isWatching) return;
    const onPointerDown = (event: PointerEvent) => {
      const target = event.target as Element;
      if (element.current?.contains(target)) return;
      // A dialog that was opened from the element lies above all that a finger could press by mistake.
      const dialog = target.closest('[aria-modal="true"]');
      if (!dialog || dialog.contains(element.current)) swallowTouch(event);
      press.current();
    };
    document.addEventListener('pointerdown', onPointerDown, true);
    return () => document.removeEventListener('pointerdown', onPointerDown, true);
  }, [element, isWatching]);
}
