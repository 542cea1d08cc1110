/** How the studio looks and speaks for this user. */
export interface Preferences {
  language: Language;
  theme: Theme;
  accent: 'blue';
}

export type Language = 'ru' | 'en' | 'uk';

export type Theme = 'system' | 'light' | 'dark' | 'midnight';

const defaultPreferences: Preferences = { language: 'ru', theme: 'system', accent: 'blue' };

/** The interface languages under their own names, in the order of every language chooser. */
export const uiLanguages: readonly { id: Language; name: string }[] = [
  { id: 'ru', name: 'Русский' },
  { id: 'en', name: 'English' },
  { id: 'uk', name: 'Українська' },
];

/** The locale in which dates are shown. */
export const localeTags: Record<Language, string> = { ru: 'ru-RU', en: 'en-US', uk: 'uk-UA' };

/** Valid preferences, whatever was stored. */
export function normalizePreferences(value: unknown): Preferences {
  const { language, theme } = (typeof value === 'object' && value !== null ? value : {}) as Record<string, unknown>;
  return {
    language: uiLanguages.find(({ id }) => id === language)?.id ?? defaultPreferences.language,
    theme: themes.find((id) => id === theme) ?? defaultPreferences.theme,
    accent: 'blue',
  };
}

const themes: readonly Theme[] = ['system', 'light', 'dark', 'midnight'];
