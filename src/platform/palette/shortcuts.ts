import { isApplePlatform, keyName } from '#basics';
import { appleShortcuts } from './appleShortcuts';

/** What a shortcut needs of a key press, the page's own or React's. */
export type KeyPress = Pick<KeyboardEvent, 'code' | 'key' | 'metaKey' | 'ctrlKey' | 'altKey' | 'shiftKey'>;

/** The pressed keys in the words of a shortcut, such as "mod+shift+z", whatever language the keyboard writes in, and whatever stands for it on a Mac. */
export function pressedShortcut(press: KeyPress): string {
  const { metaKey, ctrlKey, altKey, shiftKey } = press;
  const held = [(metaKey || ctrlKey) && 'mod', altKey && 'alt', shiftKey && 'shift'];
  const pressed = [...held.filter(Boolean), keyName(press)].join('+');
  return (isApplePlatform() && meantOnApple.get(pressed)) || pressed;
}

/** What the shortcuts that take the place of others stand for. */
const meantOnApple = new Map(
  Object.entries(appleShortcuts).map(([meant, pressed]) => [pressed.toLowerCase(), meant.toLowerCase()]),
);

/** Command or Ctrl, on every platform. */
export function hasCommandModifier({ metaKey, ctrlKey, altKey }: KeyPress): boolean {
  return (metaKey || ctrlKey) && !altKey;
}

export function isUndoKey(event: KeyPress): boolean {
  return hasCommandModifier(event) && !event.shiftKey && keyName(event) === 'z';
}

export function isRedoKey(event: KeyPress): boolean {
  return hasCommandModifier(event) && keyName(event) === (event.shiftKey ? 'z' : 'y');
}

export function isCommandPaletteKey(event: KeyPress): boolean {
  return hasCommandModifier(event) && !event.shiftKey && keyName(event) === 'k';
}

/** A question mark, wherever the keyboard has it, or the command modifier with the slash. */
export function isShortcutHelpKey(event: KeyPress): boolean {
  const isSlash = keyName(event) === '/';
  if (hasCommandModifier(event)) return isSlash && !event.shiftKey;
  return !event.metaKey && !event.ctrlKey && !event.altKey && (event.key === '?' || (isSlash && event.shiftKey));
}
