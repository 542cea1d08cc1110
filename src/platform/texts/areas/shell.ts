import type { AreaTexts } from '../TranslationEntry';

/** Saving, syncing and the pages around the editor. */
export const shellTexts: AreaTexts = {
  'Сохранено на устройстве': ['Saved on this device', 'Збережено на пристрої'],
  'Синхронизация…': ['Syncing…', 'Синхронізація…'],
  Действия: ['Actions', 'Дії'],
  'Действия:': ['Actions:', 'Дії:'],
  Установлено: ['Installed', 'Встановлено'],
  Installed: { ru: 'Установлено', en: 'Installed', uk: 'Встановлено' },
  'Main Menu': { ru: 'Главная', en: 'Home', uk: 'Головна' },
};
