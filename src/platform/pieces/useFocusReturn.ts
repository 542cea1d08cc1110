import { useEffect } from 'react';

/** When this part of the page goes and takes the focus along, gives it to the first control that `selector` finds. */
export function useFocusReturn(selector: string): void {
  useEffect(
    () => () => {
      giveFocus(selector);
      // A panel that gets another width meanwhile draws its controls anew.
      setTimeout(giveFocus, 100, selector);
    },
    [selector],
  );
}

function giveFocus(selector: string): void {
  if (document.activeElement !== document.body) return;
  document.querySelector<HTMLElement>(selector)?.focus({ preventScroll: true });
}
