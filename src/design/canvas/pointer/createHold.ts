import { swallowClick } from '#platform';

/** A finger that stays where it is opens the menu, as the right button does. Some browsers do that by themselves. */
export function createHold() {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return {
    begin({ target, clientX, clientY }: PointerEvent): void {
      const menu = new MouseEvent('contextmenu', { bubbles: true, cancelable: true, clientX, clientY });
      // Only the last finger counts.
      clearTimeout(timer);
      timer = setTimeout(() => {
        // Lifted, the finger would press what has come to lie under it.
        swallowClick();
        target?.dispatchEvent(menu);
      }, holdMs);
    },
    end: () => clearTimeout(timer),
  };
}

const holdMs = 500;
