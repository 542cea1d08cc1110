import type { ClipboardEvent, KeyboardEvent } from 'react';
import { keyName } from '#basics';
import { hasCommandModifier, isKeyOfText, isTextEntryTarget } from '#platform';

/** What a key does to whatever is chosen. */
export function choiceKey(event: KeyboardEvent['nativeEvent']): 'remove' | 'duplicate' | 'copy' | 'cut' | undefined {
  if (isKeyOfText(event)) return undefined;
  if (event.key === 'Delete' || event.key === 'Backspace') return 'remove';
  if (!hasCommandModifier(event) || event.shiftKey) return undefined;
  const key = keyName(event);
  if (key === 'd') return 'duplicate';
  // A selected text is what the browser copies.
  if (document.getSelection()?.isCollapsed === false) return undefined;
  return key === 'c' ? 'copy' : key === 'x' ? 'cut' : undefined;
}

/** Handlers for the section in which effects are chosen: keys that delete, duplicate, copy or cut never mean their layer there, also when no effect is left. */
export const keepLayer = {
  onKeyDown(event: KeyboardEvent) {
    if (choiceKey(event.nativeEvent)) event.preventDefault();
  },
  onCut(event: ClipboardEvent) {
    if (!isTextEntryTarget(event.target)) event.preventDefault();
  },
};
