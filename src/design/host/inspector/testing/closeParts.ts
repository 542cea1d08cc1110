/** Parts of the panel stay open, which the next test doesn't expect. */
export function closeParts(): void {
  for (const part of document.querySelectorAll<HTMLElement>('[aria-expanded="true"]')) part.click();
}
