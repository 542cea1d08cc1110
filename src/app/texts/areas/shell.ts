import type { AreaTexts } from '../TranslationEntry';

/** Saving, syncing and the pages around the editor. */
export const shellTexts: AreaTexts = {
  'Сохранено на устройстве': ['Saved on this device', 'Збережено на пристрої'],
  'Синхронизация…': ['Syncing…', 'Синхронізація…'],
  Действия: ['Actions', 'Дії'],
  'Действия:': ['Actions:', 'Дії:'],
  'Main Menu': { ru: 'Главная', en: 'Home', uk: 'Головна' },
};
