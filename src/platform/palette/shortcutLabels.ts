import { isApplePlatform } from '#basics';
import { translate } from '../texts/translate';
import { appleShortcuts } from './appleShortcuts';

/**
 * What stands on the keys of a shortcut such as "Mod+Shift+Z", one label for each key.
 * Apple's modifiers come in their own order, and some shortcuts are others there; elsewhere all stays as written.
 */
export function shortcutKeyLabels(shortcut: string, isApple = isApplePlatform()): string[] {
  const keys = ((isApple && appleShortcuts[shortcut]) || shortcut)
    .split('+')
    .map((key) => key.trim())
    .filter(Boolean);
  if (!isApple) return keys.map((key) => standardKeyLabels[key] ?? key);
  const modifiers = appleModifierOrder.filter((key) => keys.includes(key));
  const others = keys.filter((key) => !appleModifierOrder.includes(key));
  return [...modifiers, ...others].map((key) => appleKeySymbols[key] ?? key);
}

/** A shortcut in one text: ⌘K on Apple's platforms, Ctrl+K elsewhere. */
export function formatShortcut(shortcut: string, isApple = isApplePlatform()): string {
  return shortcutKeyLabels(shortcut, isApple).join(isApple ? '' : '+');
}

/** The translated label of a control, and behind it the shortcut in parentheses if it has one. */
export function labelWithShortcut(label: string, shortcut?: string, isApple = isApplePlatform()): string {
  return shortcut ? `${translate(label)} (${formatShortcut(shortcut, isApple)})` : translate(label);
}

const appleModifierOrder = ['Ctrl', 'Alt', 'Shift', 'Mod'];

/** Keys that are named alike everywhere. */
const commonKeyLabels: Record<string, string> = {
  Escape: 'Esc',
  Plus: '+',
  Arrow: '↑↓←→',
  ArrowLeft: '←',
  ArrowRight: '→',
  ArrowUp: '↑',
  ArrowDown: '↓',
};

const appleKeySymbols: Record<string, string> = {
  ...commonKeyLabels,
  Mod: '⌘',
  Ctrl: '⌃',
  Shift: '⇧',
  Alt: '⌥',
  Backspace: '⌫',
  Delete: '⌦',
  Enter: '↩',
  Tab: '⇥',
};

const standardKeyLabels: Record<string, string> = { ...commonKeyLabels, Mod: 'Ctrl', Delete: 'Del' };
