import { isApplePlatform, keyName } from '#basics';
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

/**
 * For a letter with Ctrl or Command that has a meaning in the editor, but not while somebody types: the browser's own, such as Ctrl+D for its bookmarks,
 * would come in between. What fields do with theirs stays; on a Mac that is all with Ctrl.
 */
export function keepFromBrowser(event: KeyboardEvent): void {
  const isHeld = isApplePlatform() ? event.metaKey : event.ctrlKey;
  if (isHeld && !event.altKey && /^[bd-uw]$/.test(keyName(event))) event.preventDefault();
}
