import { defaultPreferences, normalizePreferences, type Preferences } from './Preferences';

export const preferencesKey = 'frestovane.preferences.v1';

/** The current preferences. The record is replaced on every change, so a change shows by identity. */
export function getPreferences(): Preferences {
  return current;
}

/** Changes, stores and applies some of the preferences. */
export function updatePreferences(changes: Partial<Preferences>): void {
  current = normalizePreferences({ ...current, ...changes });
  try {
    localStorage.setItem(preferencesKey, JSON.stringify(current));
  } catch {
    // A device that stores nothing keeps the choice for as long as the page lives.
  }
  publish();
}

/** Calls `listener` after every change; the result ends that. */
export function subscribePreferences(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Applies the preferences and begins to follow the device's colour scheme and changes made in other windows. */
export function initPreferences(): void {
  applyPreferences();
  prefersDark()?.addEventListener('change', applyPreferences);
  addEventListener('storage', ({ key }) => {
    if (key !== preferencesKey) return;
    current = readPreferences();
    publish();
  });
}

/** Writes the preferences onto the document, whose styles follow them. */
export function applyPreferences(): void {
  if (typeof document === 'undefined') return;
  const { language, theme, accent } = current;
  const isDark = theme === 'system' ? prefersDark()?.matches : theme !== 'light';
  const root = document.documentElement;
  root.lang = language;
  Object.assign(root.dataset, { theme, colorScheme: isDark ? 'dark' : 'light', accent });
}

/** The stored preferences. What was stored in another form is put right; what can't be read stays as it is. */
export function readPreferences(): Preferences {
  try {
    const stored = localStorage.getItem(preferencesKey);
    const preferences = normalizePreferences(JSON.parse(stored ?? 'null'));
    const text = JSON.stringify(preferences);
    if (stored !== null && stored !== text) rewrite(text);
    return preferences;
  } catch {
    return { ...defaultPreferences };
  }
}

let current = readPreferences();

const listeners = new Set<() => void>();

function publish(): void {
  applyPreferences();
  for (const listener of listeners) listener();
}

function prefersDark(): MediaQueryList | undefined {
  return typeof matchMedia === 'undefined' ? undefined : matchMedia('(prefers-color-scheme: dark)');
}

function rewrite(text: string): void {
  try {
    localStorage.setItem(preferencesKey, text);
  } catch {
    // The old form reads as well.
  }
}
