import { listen } from '../windowEvents';

/**
 * Calls `onChange` when a phone's keyboard comes, goes or changes, and when another control gets the focus. While a finger is down, and until its
 * click has come, it waits: the page would move below the finger otherwise, which then presses another control. The result ends that.
 */
export function followShownPart(onChange: () => void): () => void {
  let isPressed = false;
  let rest: ReturnType<typeof setTimeout> | undefined;

  const tell = () => {
    if (!isPressed) onChange();
  };

  /** Whoever hears the click still finds the page as it was. */
  function endSoon(afterMs: number): void {
    clearTimeout(rest);
    if (!isPressed) return;
    rest = setTimeout(() => {
      isPressed = false;
      onChange();
    }, afterMs);
  }

  const stopFocus = listen(window, { focusin: tell });
  const stopPresses = listen(
    window,
    {
      pointerdown({ pointerType }) {
        clearTimeout(rest);
        isPressed = pointerType !== 'mouse';
      },
      pointerup: () => endSoon(clickMs),
      pointercancel: () => endSoon(0),
      click: () => endSoon(0),
    },
    true,
  );
  const { visualViewport } = window;
  for (const change of ['resize', 'scroll']) visualViewport?.addEventListener(change, tell);
  return () => {
    stopFocus();
    stopPresses();
    clearTimeout(rest);
    for (const change of ['resize', 'scroll']) visualViewport?.removeEventListener(change, tell);
  };
}

/** A click comes so soon after the finger has left, if it comes at all. */
const clickMs = 300;
