import { useEffect } from 'react';

/** When this part of the page goes and takes the focus along, gives it to the first control that `selector` finds. */
export function useFocusReturn(selector: string): void {
  useEffect(
    () => () => {
      if (document.activeElement !== document.body) return;
      document.querySelector<HTMLElement>(selector)?.focus({ preventScroll: true });
    },
    [selector],
  );
}
