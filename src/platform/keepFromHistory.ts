import { isApplePlatform, keyName } from '#basics';
import { isTextEntryTarget } from './isTextEntryTarget';

/**
 * For the keys of an editor, once it has done what they mean there: with Command and an arrow or a bracket, browsers on a Mac leave the page
 * for the one before or behind it. In a text such arrows move the caret.
 */
export function keepFromHistory(event: KeyboardEvent): void {
  const { metaKey, altKey, target } = event;
  if (!metaKey || altKey || !isApplePlatform()) return;
  const key = keyName(event);
  const leavesPage =
    ['[', ']'].includes(key) || (['arrowleft', 'arrowright'].includes(key) && !isTextEntryTarget(target));
  if (leavesPage) event.preventDefault();
}
