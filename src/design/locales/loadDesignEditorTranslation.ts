import type { DesignEditorLocale } from './pickDesignEditorLocale';
import type { TranslationTable } from './TranslationTable';

/** The table of a language, which comes over the network when it is first needed. */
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

/** Of all its texts the canvas asks for these. */
type LoadedTable = Pick<TranslationTable, 'editor'>;
