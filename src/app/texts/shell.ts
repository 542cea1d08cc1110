import type { AreaTexts } from '#platform';

/** Saving, syncing and the pages around the editor. */
export default {
  'Сохранено на устройстве': { en: 'Saved on this device', uk: 'Збережено на пристрої' },
  'Синхронизация…': { en: 'Syncing…', uk: 'Синхронізація…' },
  Действия: { en: 'Actions', uk: 'Дії' },
  'Действия:': { en: 'Actions:', uk: 'Дії:' },
  Установлено: { en: 'Installed', uk: 'Встановлено' },
  Installed: { ru: 'Установлено', uk: 'Встановлено' },
  'Main Menu': { ru: 'Главная', en: 'Home', uk: 'Головна' },
} satisfies AreaTexts;
