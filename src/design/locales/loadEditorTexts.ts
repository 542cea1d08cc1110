import type { EditorTexts } from './editorTexts';
import type { DesignEditorLocale } from './pickDesignEditorLocale';

/** What the canvas shows in a language, without the rest of its table. English is there already. */
export async function loadEditorTexts(locale: DesignEditorLocale): Promise<Partial<EditorTexts>> {
  return locale === 'en' ? {} : (await parts[locale]()).default;
}

const parts: Record<Exclude<DesignEditorLocale, 'en'>, () => Promise<{ default: EditorTexts }>> = {
  de: () => import('./tables/de?editor'),
  es: () => import('./tables/es?editor'),
  fr: () => import('./tables/fr?editor'),
  it: () => import('./tables/it?editor'),
  ja: () => import('./tables/ja?editor'),
  pl: () => import('./tables/pl?editor'),
  ru: () => import('./tables/ru?editor'),
  'zh-CN': () => import('./tables/zh-CN?editor'),
};
