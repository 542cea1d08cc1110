import { createStoredSettings } from '../device/createStoredSettings';
import { completeTexts, loadTexts, showTexts } from '../texts/translationTable';
import { normalizePreferences, type Preferences } from './Preferences';

export const preferencesKey = 'frestovane.preferences.v1';

/** What the user wants. Another language shows as soon as its texts are loaded. */
const chosen = createStoredSettings(preferencesKey, normalizePreferences);

let shown = chosen.get();
showTexts(shown.language);

const listeners = new Set<() => void>();

/** The current preferences. The record is replaced on every change, so a change shows by identity. */
export function getPreferences(): Preferences {
  return shown;
}

/** Changes, stores and applies some of the preferences. */
export const updatePreferences = chosen.update;

/** Calls `listener` after every change; the result ends that. */
export function subscribePreferences(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Applies the preferences and follows the device's colour scheme. Completes when the texts of the user's language are there. */
export async function initPreferences(): Promise<void> {
  applyPreferences();
  prefersDark()?.addEventListener('change', applyPreferences);
  await completeTexts();
}

/** Writes the preferences onto the document, whose styles follow them. */
export function applyPreferences(): void {
  if (typeof document === 'undefined') return;
  const { language, theme, accent } = shown;
  const isDark = theme === 'system' ? prefersDark()?.matches : theme !== 'light';
  const root = document.documentElement;
  root.lang = language;
  Object.assign(root.dataset, { theme, colorScheme: isDark ? 'dark' : 'light', accent });
}

chosen.subscribe(() => {
  const { language } = chosen.get();
  const loading = loadTexts(language);
  show(loading ? { ...chosen.get(), language: shown.language } : chosen.get());
  loading?.then(
    () => language === chosen.get().language && show(chosen.get()),
    (failure) => console.warn('The texts of another language could not be loaded:', failure),
  );
});

function show(preferences: Preferences): void {
  if (preferences.language !== shown.language) showTexts(preferences.language);
  shown = preferences;
  applyPreferences();
  for (const listener of listeners) listener();
}

function prefersDark(): MediaQueryList | undefined {
  return typeof matchMedia === 'undefined' ? undefined : matchMedia('(prefers-color-scheme: dark)');
}
