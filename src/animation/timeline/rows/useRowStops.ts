import { type RefObject, useEffect } from 'react';
import { isWalking } from '#platform';

/**
 * Makes each line one stop of the Tab key. Whoever came by keyboard walks through its controls with the arrows sideways, and from line to line
 * with those up and down. Keys, which the arrows sideways move, are left with the arrows up and down. Whoever types values goes from one to the next
 * with Tab.
 */
export function useRowStops(area: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = area.current;
    const listening = new AbortController();
    const { signal } = listening;
    let isTyping = false;

    function walk(event: KeyboardEvent) {
      const control = event.target as HTMLElement;
      const line = control.closest<HTMLElement>('[data-line]');
      const isKey = control.dataset.keyId !== undefined;
      const step = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 }[event.key];
      const isSideways = event.key === 'ArrowLeft' || event.key === 'ArrowRight';
      if (!line || !isWalking() || isTyping || !step || (isKey && isSideways)) return;
      const controls = controlsOf(line);
      const place = controls.indexOf(control);
      event.preventDefault();
      event.stopPropagation();
      if (isKey || isSideways) controls[place + step]?.focus();
      else focusBeside(line, place, step);
    }

    function focusBeside(line: HTMLElement, place: number, step: number) {
      const lines = [...(element?.querySelectorAll<HTMLElement>('[data-line]') ?? [])];
      const controls = controlsOf(lines[lines.indexOf(line) + step]);
      controls[Math.min(place, controls.length - 1)]?.focus();
    }

    // Stops matter at this moment alone, and the controls are those of many components.
    function placeStops(event: KeyboardEvent) {
      if (event.key !== 'Tab') return;
      const lines = [...(element?.querySelectorAll<HTMLElement>('[data-line]') ?? [])].map(controlsOf);
      const fields = lines.flatMap((controls) => controls.find(isField) ?? []);
      // After Enter the focus is on what stands around the field.
      const typed = fields.find((field) => field.closest('label')?.contains(document.activeElement));
      const isTypingOn = typed !== undefined && typed !== fields.at(event.shiftKey ? 0 : -1);
      for (const controls of lines) {
        const stop =
          controls.find((control) => control === (typed ?? document.activeElement)) ??
          (typed && controls.find(isField)) ??
          (isTypingOn ? undefined : controls[0]);
        for (const control of controls) control.tabIndex = control === stop ? 0 : -1;
      }
    }

    addEventListener('keydown', placeStops, { signal, capture: true });
    element?.addEventListener('keydown', walk, { signal });
    element?.addEventListener('input', () => (isTyping = true), { signal });
    element?.addEventListener('focusin', () => (isTyping = false), { signal });
    return () => listening.abort();
  }, [area]);
}

const isField = (control: HTMLElement) => control instanceof HTMLInputElement;

function controlsOf(line: HTMLElement | undefined): HTMLElement[] {
  return [...(line?.querySelectorAll<HTMLElement>('button:enabled, input:enabled') ?? [])].filter(
    (control) => control.offsetParent,
  );
}
