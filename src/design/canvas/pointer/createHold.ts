import { swallowClick } from '#platform';

/** A finger that stays where it is opens the menu, as the right button does. Some browsers do that by themselves. */
export function createHold() {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let frame = 0;

  function end(): void {
    clearTimeout(timer);
    cancelAnimationFrame(frame);
  }

  return {
    begin({ target, clientX, clientY }: PointerEvent): void {
      const menu = new MouseEvent('contextmenu', { bubbles: true, cancelable: true, clientX, clientY });
      const open = () => {
        // Lifted, the finger would press what has come to lie under it.
        swallowClick();
        target?.dispatchEvent(menu);
      };
      // Only the last finger counts.
      end();
      timer = setTimeout(() => {
        // A busy page hears only before its next frame that the finger has long moved.
        frame = requestAnimationFrame(open);
      }, holdMs);
    },
    end,
  };
}

const holdMs = 500;
