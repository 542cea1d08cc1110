import type { Language } from '../preferences/Preferences';

/** Texts by their source, each in every language but the source's own, with the same placeholders in single braces. */
export type AreaTexts = Record<string, TextRow>;

export type TextRow = { [Own in SourceLanguage]: Row<Own> }[SourceLanguage];

/** Texts in the code are Russian, some of them English. */
type SourceLanguage = 'ru' | 'en';

type Row<Own extends Language> = Record<Exclude<Language, Own>, string> & Partial<Record<Own, string>>;
