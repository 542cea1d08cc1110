/**
 * Puts a text on the clipboard. Only safe addresses have one for scripts, and apps that show pages refuse it: there the text is copied as if the user
 * had selected it within `place`, which has to be in the dialog that is open.
 */
export async function copyText(text: string, place: Element = document.body): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
    noteCopy();
  } catch (failure) {
    const focused = document.activeElement;
    const field = document.createElement('textarea');
    field.value = text;
    field.readOnly = true; // or phones show their keyboard
    place.append(field);
    field.focus({ preventScroll: true });
    field.select();
    const isCopied = document.execCommand('copy');
    field.remove();
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
    if (!isCopied) throw failure;
  }
}

/** Tells the window what a script has copied, as browsers do of all else: what editors have copied before is old then. */
export function noteCopy(): void {
  window.dispatchEvent(new Event('copy'));
}
