/** Whether keys go to no control: to the page itself, or to its heading, from which a page that has just opened is read on. */
export function isNoControl(target: EventTarget | null): boolean {
  return target === document.body || (target instanceof Element && target.matches('[data-page-title]'));
}
