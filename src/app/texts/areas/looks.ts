import type { AreaTexts } from '../TranslationEntry';

/** The looks panel. */
export const looksTexts: AreaTexts = {
  'Применить стиль «{name}»': ['Apply look “{name}”', 'Застосувати стиль «{name}»'],
};
