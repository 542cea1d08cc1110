/** Whether keys and the clipboard belong to a text that is being typed there. */
export function isTextEntryTarget(target: EventTarget | null): boolean {
  return target instanceof HTMLElement && (target.isContentEditable || target.closest(textEntries) !== null);
}

/** A check box, a colour, a slider and a list let all keys through that they don't need, so that what they did can be undone at once. */
const textEntries = [
  ...['text', 'search', 'number', 'email', 'password', 'tel', 'url'].map((type) => `input[type="${type}"]`),
  'input:not([type])',
  'textarea',
  '[role="textbox"]',
  '[role="combobox"]',
].join();
