/** Whether keys and the clipboard belong to a text that is being typed there. */
export function isTextEntryTarget(target: EventTarget | null): boolean {
  return target instanceof HTMLElement && (target.isContentEditable || target.closest(textEntries) !== null);
}

/** A slider keeps the keys that move it and lets the others through, so that what it did can be undone at once. */
const textEntries = 'input:not([type="range"]), textarea, select, [role="textbox"], [role="combobox"]';
