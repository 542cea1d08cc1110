import { useEffect, useState } from 'react';
import { followShownPart } from '#platform';

/** Whether somebody fills in a field below the canvas while a phone's keyboard leaves little of the page. */
export function useIsTyping(): boolean {
  const [isShown, setShown] = useState(isTyping);
  useEffect(() => followShownPart(() => setShown(isTyping())), []);
  return isShown;
}

function isTyping(): boolean {
  const { height = innerHeight, scale = 1 } = visualViewport ?? {};
  // Two fingers can make the shown part smaller, too.
  if (height * scale >= leastHeight || !matchMedia('(max-width: 639px) and (pointer: coarse)').matches) return false;
  return document.activeElement?.matches('[data-panel] :is(input:not([type="range"]), textarea)') ?? false;
}

/** Phones are higher, also between their browsers' bars. */
const leastHeight = 520;
