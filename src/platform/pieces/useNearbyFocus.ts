import { useEffect } from 'react';
import { keyName } from '#basics';
import { listen } from '../windowEvents';
import { isWalking } from './isWalking';
import { focusHeir } from './passFocusOn';

/**
 * For editors, where keys take away what is selected from wherever the focus is. The control that has it may belong to what goes, and
 * whoever works by keyboard then goes on at the nearest button that stays.
 */
export function useNearbyFocus(): void {
  useEffect(() => {
    function keydown(event: KeyboardEvent): void {
      const focused = document.activeElement;
      if (!takingKeys.has(keyName(event)) || !focused || !isWalking()) return;
      // A text would take the next key for itself, such as the one that brings all back.
      const pass = focusHeir(focused, focused, document.body, 'button');
      const goOn = () => {
        if (!focused.isConnected && document.activeElement === document.body) pass();
      };
      // Only then the page shows what the key has done, and lists have passed the focus on themselves. Busy panels are drawn a little later.
      for (const delay of [0, 100]) setTimeout(goOn, delay);
    }
    return listen(window, { keydown }, true);
  }, []);
}

/** They delete, cut, and take back what was added. */
const takingKeys = new Set(['delete', 'backspace', 'x', 'z', 'y']);
