import type { KeyboardEvent } from 'react';
import { hasCommandModifier } from '../palette/shortcuts';

/**
 * Keeps what is typed in a field from the editor around it. Dialogs need Tab, to keep it inside, and editors the keys with Ctrl or Command:
 * which of them belong to the text is known there, and all others would go to the browser.
 */
export function keepTypedKeys(event: KeyboardEvent): void {
  if (event.key !== 'Tab' && !hasCommandModifier(event)) event.stopPropagation();
}
