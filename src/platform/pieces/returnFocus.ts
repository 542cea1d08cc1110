/** Whether people see that the control has the focus. */
export const hasFocusRing = (control: Element | null): boolean =>
  control?.matches(':focus-visible:not([data-quiet-focus])') ?? false;

/**
 * Gives the focus back as it was taken. A button that was pressed by mouse had no ring, and neither the Escape that closed what it had
 * opened nor the focus itself brings one, or its tooltip; the next key does.
 */
export function returnFocus(control: HTMLElement, hadRing: boolean): void {
  if (!hadRing) {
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
