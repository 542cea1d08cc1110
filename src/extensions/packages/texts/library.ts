import type { AreaTexts } from '#platform';

/** The plugins on this device. */
export default {
  'Плагины на устройстве': { en: 'Plugins on this device', uk: 'Плагіни на пристрої' },
  'Гайд по API': { en: 'API guide', uk: 'Посібник з API' },
  'Гайд недоступен.': { en: 'The guide can’t be loaded.', uk: 'Посібник недоступний.' },
  'Плагин установлен. Откройте его кнопкой пазла в редакторе.': {
    ru: 'Плагин установлен. Он в меню редактора, в разделе «Плагины редактора».',
    en: 'Plugin installed. It’s in the editor’s menu, under “Editor plugins”.',
    uk: 'Плагін встановлено. Він у меню редактора, у розділі «Плагіни редактора».',
  },
  'Плагин установлен. Кнопка пазла находится в редакторе.': {
    ru: 'Плагин установлен. Он в меню редактора, в разделе «Плагины редактора».',
    en: 'Plugin installed. It’s in the editor’s menu, under “Editor plugins”.',
    uk: 'Плагін встановлено. Він у меню редактора, у розділі «Плагіни редактора».',
  },
  'Удалить «{name}» с этого устройства? Сделанное им в проектах сохранится.': {
    en: 'Delete “{name}” from this device? What it made in projects stays.',
    uk: 'Видалити «{name}» із цього пристрою? Зроблене ним у проєктах залишиться.',
  },
  'Плагин удалён.': { en: 'Plugin deleted.', uk: 'Плагін видалено.' },
  'Плагин отключён.': { en: 'Plugin switched off.', uk: 'Плагін вимкнено.' },
  'Плагины добавляют команды и инструменты редактора. Это локальный каталог Frestovane и ваши импортированные плагины. Наборы фигур и пресеты — в «Дополнениях».':
    {
      en: 'Plugins add commands and tools to the editor. These are the ones that come with Frestovane and those that you imported. Packs of shapes and presets are in “Add-ons”.',
      uk: 'Плагіни додають команди й інструменти редактора. Це локальний каталог Frestovane та ваші імпортовані плагіни. Набори фігур і пресети — у «Доповненнях».',
    },
  'Сохранённых плагинов пока нет': { en: 'No saved plugins yet', uk: 'Збережених плагінів ще немає' },
  'Импортируйте свой функциональный плагин': { en: 'Import a plugin of your own', uk: 'Імпортуйте свій плагін' },
  Установлен: { en: 'Installed', uk: 'Встановлено' },
  'Убрать плагин из Saved': {
    ru: 'Убрать плагин из сохранённых',
    en: 'Remove plugin from saved',
    uk: 'Прибрати плагін зі збережених',
  },
  'Сохранить плагин в Saved': { ru: 'Сохранить плагин', en: 'Save plugin', uk: 'Зберегти плагін' },
  'Скачать плагин': { en: 'Download plugin', uk: 'Завантажити плагін' },
  'Удалить плагин': { en: 'Delete plugin', uk: 'Видалити плагін' },
} satisfies AreaTexts;
