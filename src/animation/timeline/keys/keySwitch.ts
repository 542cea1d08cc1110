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
    onClick(): void {
      // Keyboards and screen readers press nothing beforehand.
      const isMeant = wasKeyed === undefined || wasKeyed === isKeyed;
      wasKeyed = undefined;
      if (isMeant) onToggle();
    },
  };
}

let wasKeyed: boolean | undefined;
