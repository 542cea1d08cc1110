import type { ClipboardEvent, KeyboardEvent } from 'react';
import { keyName } from '#basics';
import { hasCommandModifier, isKeyOfText, isTextEntryTarget } from '#platform';

/** What a key does to whatever is chosen. */
export function choiceKey(event: KeyboardEvent): 'remove' | 'duplicate' | undefined {
  if (isKeyOfText(event.nativeEvent)) return undefined;
  if (event.key === 'Delete' || event.key === 'Backspace') return 'remove';
  return keyName(event.nativeEvent) === 'd' && hasCommandModifier(event) && !event.shiftKey ? 'duplicate' : undefined;
}

/** Handlers for the section in which effects are chosen: keys that delete, duplicate or cut never mean their layer there, also when no effect is left. */
export const keepLayer = {
  onKeyDown(event: KeyboardEvent) {
    if (choiceKey(event)) event.preventDefault();
  },
  onCut(event: ClipboardEvent) {
    if (!isTextEntryTarget(event.target)) event.preventDefault();
  },
};
