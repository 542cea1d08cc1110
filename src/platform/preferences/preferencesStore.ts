import { loadTexts, showTexts } from '../texts/translationTable';
import { defaultPreferences, normalizePreferences, type Preferences } from './Preferences';

export const preferencesKey = 'frestovane.preferences.v1';

/** The current preferences. The record is replaced on every change, so a change shows by identity. */
export function getPreferences(): Preferences {
  return current;
}

/** Changes, stores and applies some of the preferences. Another language shows as soon as its texts are loaded. */
export function updatePreferences(changes: Partial<Preferences>): void {
  chosen = normalizePreferences({ ...chosen, ...changes });
  try {
    localStorage.setItem(preferencesKey, JSON.stringify(chosen));
  } catch {
    // A device that stores nothing keeps the choice for as long as the page lives.
  }
  show();
}

/** Calls `listener` after every change; the result ends that. */
export function subscribePreferences(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/**
 * Applies the preferences and begins to follow the device's colour scheme and changes made in other windows.
 * Completes when the texts of the user's language are there.
 */
export async function initPreferences(): Promise<void> {
  applyPreferences();
  prefersDark()?.addEventListener('change', applyPreferences);
  addEventListener('storage', ({ key }) => {
    if (key !== preferencesKey) return;
    chosen = readPreferences();
    show();
  });
  await loadTexts(current.language);
  showTexts(current.language);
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

/** What the user wants, and what shows of it by now. */
let chosen = readPreferences();
let current = chosen;
showTexts(current.language);

const listeners = new Set<() => void>();

function show(): void {
  const { language } = chosen;
  const loading = loadTexts(language);
  if (!loading) {
    publish(chosen);
    return;
  }
  publish({ ...chosen, language: current.language });
  loading.then(
    () => language === chosen.language && publish(chosen),
    (failure) => console.warn('The texts of another language could not be loaded:', failure),
  );
}

function publish(preferences: Preferences): void {
  if (preferences.language !== current.language) showTexts(preferences.language);
  current = preferences;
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
