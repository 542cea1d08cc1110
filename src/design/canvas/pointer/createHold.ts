/** A finger that stays where it is opens the menu, as the right button does. Some browsers do that by themselves. */
export function createHold(canvas: HTMLElement) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return {
    begin({ clientX, clientY }: PointerEvent): void {
      const menu = new MouseEvent('contextmenu', { bubbles: true, cancelable: true, clientX, clientY });
      timer = setTimeout(() => canvas.dispatchEvent(menu), holdMs);
    },
    end: () => clearTimeout(timer),
  };
}

const holdMs = 500;
