import { isTextEntryTarget } from './isTextEntryTarget';

const leftToEditor = new WeakSet<Event>();

/** For a field in which somebody could type, but hasn't yet. */
export function leaveKeyToEditor(event: Event): void {
  leftToEditor.add(event);
}

/** Whether a key belongs to a text that is being typed. */
export function isKeyOfText(event: KeyboardEvent, field = event.target): boolean {
  return isTextEntryTarget(field) && !leftToEditor.has(event);
}
