import type { AreaTexts } from './TranslationEntry';

/** Rows of texts whose source is the English text itself: their Russian and Ukrainian. */
export function englishSources(rows: Record<string, [ru: string, uk: string]>): AreaTexts {
  return Object.fromEntries(Object.entries(rows).map(([en, [ru, uk]]) => [en, { ru, en, uk }]));
}
