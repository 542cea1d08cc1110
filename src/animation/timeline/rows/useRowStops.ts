import { type RefObject, useEffect } from 'react';

/**
 * Makes each line one stop of the Tab key. Whoever came by keyboard walks through its controls with the arrows sideways;
 * keys, which these move, and are left with the arrows up and down.
 */
export function useRowStops(area: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = area.current;
    const listening = new AbortController();
    const { signal } = listening;
    /** After a press the arrows are the editor's again, or move the caret. */
    let isByKeyboard = false;
    let isTyping = false;

    function walk(event: KeyboardEvent) {
      const control = event.target as HTMLElement;
      const line = control.closest<HTMLElement>('[data-line]');
      const [back, on] = control.dataset.keyId ? ['ArrowUp', 'ArrowDown'] : ['ArrowLeft', 'ArrowRight'];
      if (!line || !isByKeyboard || isTyping || (event.key !== back && event.key !== on)) return;
      const controls = controlsOf(line);
      const next = controls[controls.indexOf(control) + (event.key === on ? 1 : -1)];
      event.preventDefault();
      event.stopPropagation();
      next?.focus();
    }

    // Stops matter at this moment alone, and the controls are those of many components.
    function placeStops(event: KeyboardEvent) {
      if (event.key !== 'Tab') return;
      isByKeyboard = true;
      for (const line of element?.querySelectorAll<HTMLElement>('[data-line]') ?? []) {
        const controls = controlsOf(line);
        const stop = controls.find((control) => control === document.activeElement) ?? controls[0];
        for (const control of controls) control.tabIndex = control === stop ? 0 : -1;
      }
    }

    addEventListener('keydown', placeStops, { signal, capture: true });
    addEventListener('pointerdown', () => (isByKeyboard = false), { signal, capture: true });
    element?.addEventListener('keydown', walk, { signal });
    element?.addEventListener('input', () => (isTyping = true), { signal });
    element?.addEventListener('focusin', () => (isTyping = false), { signal });
    return () => listening.abort();
  }, [area]);
}

function controlsOf(line: HTMLElement): HTMLElement[] {
  return [...line.querySelectorAll<HTMLElement>('button:enabled, input:enabled')].filter(
    (control) => control.offsetParent,
  );
}
