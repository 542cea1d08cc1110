import type { DesignEditorLocale } from './pickDesignEditorLocale';
import type { TranslationTable } from './TranslationTable';

/** The whole table of a language. What the canvas itself shows comes alone (`loadEditorTexts`). */
export async function loadDesignEditorTranslation(locale: DesignEditorLocale): Promise<Partial<LoadedTable>> {
  return locale === 'en' ? {} : (await tables[locale]()).default;
}

const tables: Record<Exclude<DesignEditorLocale, 'en'>, () => Promise<{ default: LoadedTable }>> = {
  de: () => import('./tables/de'),
  es: () => import('./tables/es'),
  fr: () => import('./tables/fr'),
  it: () => import('./tables/it'),
  ja: () => import('./tables/ja'),
  pl: () => import('./tables/pl'),
  ru: () => import('./tables/ru'),
  'zh-CN': () => import('./tables/zh-CN'),
};

/** Languages have different forms for counts, but none among these texts. */
type LoadedTable = Pick<TranslationTable, 'editor'>;
