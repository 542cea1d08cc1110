import { type RefObject, useEffect, useRef } from 'react';
import { listen } from '../windowEvents';

/**
 * Calls `onDone` once a colour is picked. Safari doesn't tell when its picker is closed: it sends a "change" with every colour on the way, and the
 * field has no focus that it could lose. There a colour counts as picked after a rest, or when the user goes on elsewhere.
 */
export function usePickedColor(picker: RefObject<HTMLInputElement | null>, onDone: (() => void) | undefined): void {
  const latest = useRef(onDone);
  latest.current = onDone;
  useEffect(() => {
    const input = picker.current;
    if (!input) return;
    let stopWaiting: (() => void) | undefined;

    function end(): void {
      stopWaiting?.();
      stopWaiting = undefined;
      latest.current?.();
    }

    function wait(): void {
      stopWaiting?.();
      const rest = setTimeout(end, restMs);
      const stopListening = listen(window, goingOn(end), true);
      stopWaiting = () => {
        clearTimeout(rest);
        stopListening();
      };
    }

    const change = () => {
      if (document.activeElement === input && !navigator.vendor.startsWith('Apple')) end();
      else wait();
    };
    input.addEventListener('change', change);
    return () => {
      input.removeEventListener('change', change);
      if (stopWaiting) end();
    };
  }, [picker]);
}

const restMs = 500;

const goingOn = (end: () => void) => ({
  pointerdown: end,
  keydown: end,
  visibilitychange: end,
  'brindlarc-chrome-action': end,
  'brindlarc-flush-request': end,
  'brindlarc-native-control-activate': end,
});
