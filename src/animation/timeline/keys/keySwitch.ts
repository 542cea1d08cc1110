import type { MouseEvent } from 'react';

/**
 * Handlers for the button that adds keys or takes them away. Its press may end typing somewhere, and what was typed gets its key by that: whoever
 * pressed "add" doesn't mean to take it away again.
 */
export function keySwitch(isKeyed: boolean, onToggle: () => void) {
  return {
    // Before anybody else hears of the press.
    onPointerDownCapture(): void {
      wasKeyed = isKeyed;
    },
    onClick({ detail }: MouseEvent): void {
      // Keyboards press nothing beforehand, and their clicks count as none.
      if (detail === 0 || wasKeyed === isKeyed) onToggle();
    },
  };
}

let wasKeyed = false;
