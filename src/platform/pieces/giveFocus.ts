import { listen } from '../windowEvents';

let isByKeys = true;
// Some of what leads here also runs without a page.
if (typeof window !== 'undefined')
  listen(
    window,
    {
      // A phone's way back comes as an Escape that nobody pressed.
      keydown: ({ isTrusted }) => {
        isByKeys ||= isTrusted;
      },
      pointerdown: () => {
        isByKeys = false;
      },
    },
    true,
  );

/** Whether the user's last press was one of a key, and not of the mouse or a finger. */
export const lastPressWasKey = (): boolean => isByKeys;

/** Whether people see that the control has the focus. */
export const hasFocusRing = (control: Element | null): boolean =>
  control?.matches(':focus-visible:not([data-quiet-focus])') ?? false;

/**
 * Gives the control the focus, with a ring only if there was one before. Browsers also show it after a press of the mouse where a key
 * had been pressed before or closes what the mouse had opened, and the tooltip comes along. Here only the next key brings both.
 */
export function giveFocus(control: HTMLElement, hasRing = lastPressWasKey()): void {
  if (!hasRing) {
    const isQuiet = new AbortController();
    const end = () => {
      delete control.dataset.quietFocus;
      isQuiet.abort();
    };
    control.dataset.quietFocus = '';
    for (const type of ['blur', 'keydown']) control.addEventListener(type, end, { signal: isQuiet.signal });
  }
  control.focus({ preventScroll: true });
}
