import type { KeyboardEvent } from 'react';
import { isForInputMethod, keyName } from '#basics';
import { leaveKeyToEditor } from '../isKeyOfText';
import { hasCommandModifier, isRedoKey, isUndoKey } from '../palette/shortcuts';
import { endTyping } from './endTyping';
import { replaceText } from './replaceText';

/**
 * Keeps what is typed in a field from the editor around it. Dialogs need Tab, to keep it inside, and editors the keys with Ctrl or Command:
 * which of them belong to the text is known there, and all others would go to the browser.
 *
 * `untyped` is what a line shows before anything is typed. Undo brings that back, since browsers would go on with fields that were left long ago.
 * Where it stands there already, undo and redo are the editor's. So are the keys that duplicate and split, which take what was typed along: browsers
 * would make a bookmark.
 */
export function keepTypedKeys(event: KeyboardEvent<HTMLInputElement>, untyped: string): void {
  const { currentTarget, nativeEvent } = event;
  if (!hasCommandModifier(event)) keepWrittenKeys(event);
  else if (isForInputMethod(nativeEvent)) return;
  else if (keyName(nativeEvent) === 'd') {
    endTyping(currentTarget);
    leaveKeyToEditor(nativeEvent);
  } else if (!isUndoKey(event) && !isRedoKey(event)) return;
  else if (currentTarget.value === untyped) leaveKeyToEditor(nativeEvent);
  else {
    event.preventDefault();
    event.stopPropagation();
    if (isUndoKey(event)) replaceText(currentTarget, untyped);
  }
}

/** The same for texts of several lines, which browsers undo word by word. */
export function keepWrittenKeys(event: KeyboardEvent): void {
  if (event.key !== 'Tab' && !hasCommandModifier(event)) event.stopPropagation();
}
