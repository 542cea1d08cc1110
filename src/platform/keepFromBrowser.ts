import { isApplePlatform, keyName } from '#basics';

/**
 * For a letter with Ctrl or Command that has a meaning in the editor, but not while somebody types: the browser's own, such as Ctrl+D for its bookmarks,
 * would come in between. What fields do with theirs stays; on a Mac that is all with Ctrl.
 */
export function keepFromBrowser(event: KeyboardEvent): void {
  const isHeld = isApplePlatform() ? event.metaKey : event.ctrlKey;
  if (isHeld && !event.altKey && /^[bd-uw]$/.test(keyName(event))) event.preventDefault();
}
