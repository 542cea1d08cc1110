import { useSyncExternalStore } from 'react';

/** Whether somebody fills in a field below the canvas while a phone's keyboard leaves little of the page. */
export function useIsTyping(): boolean {
  return useSyncExternalStore(onShownPart, isTyping);
}

function isTyping(): boolean {
  const { height = innerHeight, scale = 1 } = visualViewport ?? {};
  // Two fingers can make the shown part smaller, too.
  if (height * scale >= leastHeight || !matchMedia('(max-width: 639px) and (pointer: coarse)').matches) return false;
  return document.activeElement?.matches('[data-panel] :is(input:not([type="range"]), textarea)') ?? false;
}

/** Phones are higher, also between their browsers' bars. */
const leastHeight = 520;

function onShownPart(listener: () => void): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  visualViewport?.addEventListener('resize', listener, { signal });
  // From one field to the next the keyboard stays, and for a moment nothing has the focus.
  addEventListener('focusin', listener, { signal });
  return () => listening.abort();
}
