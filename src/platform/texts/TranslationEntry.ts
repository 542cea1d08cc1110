import type { Language } from '../preferences/Preferences';

/** One interface text in every language, with the same placeholders in single braces. */
export type TranslationEntry = Record<Language, string>;

/**
 * The texts of one area, by the source text as its caller writes it.
 * A row is the English and the Ukrainian text of a Russian source, or a whole entry where the source isn't the Russian text.
 */
export type AreaTexts = Record<string, [en: string, uk: string] | TranslationEntry>;
