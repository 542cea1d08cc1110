import { type RefObject, useEffect, useRef } from 'react';
import { swallowTouch } from '../gestures/swallowClick';

/** Calls `onPress` when something outside the element is pressed, for as long as `isWatching`. */
export function useOutsidePress(element: RefObject<Element | null>, isWatching: boolean, onPress: () => void): void {
  const press = useRef(onPress);
  press.current = onPress;
  useEffect(() => {
    if (!isWatching) return;
    const onPointerDown = (event: PointerEvent) => {
      if (element.current?.contains(event.target as Node)) return;
      swallowTouch(event);
      press.current();
    };
    document.addEventListener('pointerdown', onPointerDown, true);
    return () => document.removeEventListener('pointerdown', onPointerDown, true);
  }, [element, isWatching]);
}
