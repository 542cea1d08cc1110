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
    onClick({ detail }: { detail: number }): void {
      // The keyboard presses nothing beforehand.
      if (!detail || isKeyed === wasKeyed) onToggle();
    },
  };
}

let wasKeyed = false;
