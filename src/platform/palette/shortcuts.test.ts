/*
 * Checks how key presses become shortcuts and how shortcuts are written out, for several keyboard
 * layouts and for both Apple and other platforms. The presses are plain objects made by `press`,
 * which is enough because the functions read only the key, its code and the modifiers.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { keyName } from '#basics';
import { openOnMac } from '../testing/openOnMac';
import { formatShortcut, labelWithShortcut } from './shortcutLabels';
import {
  isCommandPaletteKey,
  isRedoKey,
  isShortcutHelpKey,
  isUndoKey,
  type KeyPress,
  pressedShortcut,
} from './shortcuts';

// Takes back stubbed globals, so that one test's platform doesn't carry over into the next.
afterEach(() => vi.unstubAllGlobals());

function press(keys: string, code: string, key = ''): KeyPress {
  const isHeld = (name: string) => keys.includes(name);
  return {
    code,
    key,
    metaKey: isHeld('Meta'),
    ctrlKey: isHeld('Ctrl'),
    altKey: isHeld('Alt'),
    shiftKey: isHeld('Shift'),
  };
}

const meanings = { undo: isUndoKey, redo: isRedoKey, palette: isCommandPaletteKey, help: isShortcutHelpKey };

// Each press is tried on all four predicates, so a press with two meanings fails as well. On the
// German layout the typed “z” counts although its code is KeyY; the Russian “я” is no Latin
// letter, so there the code KeyZ decides.
test.each<[string, KeyPress, keyof typeof meanings | undefined]>([
  ['Ctrl and the K key on a Russian keyboard', press('Ctrl', 'KeyK', 'л'), 'palette'],
  ['Command and K', press('Meta', 'KeyK', 'k'), 'palette'],
  ['Ctrl, Shift and K', press('Ctrl Shift', 'KeyK', 'K'), undefined],
  ['Ctrl, Alt and K', press('Ctrl Alt', 'KeyK', 'k'), undefined],
  ['Ctrl and the Z key on a Russian keyboard', press('Ctrl', 'KeyZ', 'я'), 'undo'],
  ['Ctrl and Z on a German keyboard', press('Ctrl', 'KeyY', 'z'), 'undo'],
  ['Ctrl and Y on a German keyboard', press('Ctrl', 'KeyZ', 'y'), 'redo'],
  ['Ctrl, Shift and Z on a French keyboard', press('Ctrl Shift', 'KeyW', 'Z'), 'redo'],
  ['Ctrl, Shift and Z', press('Ctrl Shift', 'KeyZ', 'Z'), 'redo'],
  ['Ctrl and Y', press('Ctrl', 'KeyY', 'y'), 'redo'],
  ['Ctrl, Shift and Y', press('Ctrl Shift', 'KeyY', 'Y'), undefined],
  ['a question mark above the 7', press('Shift', 'Digit7', '?'), 'help'],
  ['Shift and the slash key', press('Shift', 'Slash', ','), 'help'],
  ['Ctrl and the slash key', press('Ctrl', 'Slash', '.'), 'help'],
  ['a question mark with Alt', press('Alt Shift', 'Slash', '?'), undefined],
])('%s', (_, event, meaning) => {
  const found = Object.entries(meanings).filter(([, isMeant]) => isMeant(event));
  expect(found.map(([name]) => name)).toEqual(meaning ? [meaning] : []);
});

// The typed character wins in cases such as “]” on Digit9, while “%” on Digit5 and “å” on KeyA
// fall back to the place of the key.
test.each([
  [press('', 'Digit5', '%'), '5'],
  [press('', 'BracketLeft', 'х'), '['],
  [press('', 'NumpadEnter', 'Enter'), 'enter'],
  [press('', 'Semicolon', 'm'), 'm'],
  [press('Alt', 'KeyA', 'å'), 'a'],
  [press('', '', ' '), 'space'],
  [press('', 'BracketRight', '+'), '+'],
  [press('', 'Slash', '-'), '-'],
  [press('', 'Digit9', ']'), ']'],
  [press('Meta', 'BracketRight', '['), '['],
])('the key %j is %s', (event, name) => expect(keyName(event)).toBe(name));

// Apple's modifiers are sorted and joined without a sign, so Mod+Alt+H turns into ⌥⌘H. The plus
// key is spelled “Plus” because shortcuts are split at “+”.
test.each([
  ['Mod+Shift+Z', '⇧⌘Z', 'Ctrl+Shift+Z'],
  ['Mod+Alt+H', '⌥⌘H', 'Ctrl+Alt+H'],
  ['Alt+ArrowLeft', '⌥←', 'Alt+←'],
  ['Mod+Plus', '⌘+', 'Ctrl++'],
  ['Delete', '⌦', 'Del'],
  ['Mod+Shift+]', '⌥⌘]', 'Ctrl+Shift+]'],
])('%s reads %s or %s', (shortcut, apple, standard) => {
  expect(formatShortcut(shortcut, true)).toBe(apple);
  expect(formatShortcut(shortcut, false)).toBe(standard);
});

test('what a Mac’s browser keeps for its tabs is also pressed as it is shown there, and nowhere else', () => {
  // A function, so that the same two presses are read once before and once after the platform
  // changes.
  const pressed = () =>
    [press('Meta Alt', 'BracketRight', '‘'), press('Meta Shift', 'BracketRight', '}')].map(pressedShortcut);
  expect(pressed()).toEqual(['mod+alt+]', 'mod+shift+]']);
  openOnMac();
  // On a Mac, Alt with the bracket now stands for the Shift shortcut that it replaces, and the
  // Shift form itself still works.
  expect(pressed()).toEqual(['mod+shift+]', 'mod+shift+]']);
});

test('a label names its shortcut, if it has one', () => {
  expect(labelWithShortcut('Горячие клавиши', '?')).toBe('Горячие клавиши (?)');
  expect(labelWithShortcut('Горячие клавиши')).toBe('Горячие клавиши');
});
