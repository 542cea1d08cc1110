import { useEffect } from 'react';
import { giveFocus } from './giveFocus';

/** When this part of the page goes and takes the focus along, gives it to the first control that `selector` finds. */
export function useFocusReturn(selector: string): void {
  useEffect(
    () => () => {
      goOnAt(selector);
      // A panel that gets another width meanwhile draws its controls anew.
      setTimeout(goOnAt, 100, selector);
    },
    [selector],
  );
}

function goOnAt(selector: string): void {
  const control = document.querySelector<HTMLElement>(selector);
  if (control && document.activeElement === document.body) giveFocus(control);
}
