import type { AreaTexts } from '#platform';

/** The sheet with everything from the installed packs. */
export default {
  'Установленные наборы из Community. Добавляйте фигуры на холст, эффекты и движения — на выбранный слой.': {
    en: 'Installed add-ons from the community. Add shapes to the canvas, and effects and motion presets to the selected layer.',
    uk: 'Встановлені набори зі спільноти. Додавайте фігури на полотно, ефекти й рухи — на вибраний шар.',
  },
  'Добавить из дополнения: {v0}': { en: 'Add from the add-on: {v0}', uk: 'Додати з доповнення: {v0}' },
  'Пока нет установленных дополнений': { en: 'No add-ons installed yet', uk: 'Ще немає встановлених доповнень' },
  'Откройте Community → Дополнения и установите нужный набор. Saved сохраняет набор в библиотеку, кнопка «Установить» добавляет его в редактор.':
    {
      en: 'Open Community → Add-ons and install an add-on. “Saved” keeps it in your library, “Install” adds it to the editor.',
      uk: 'Відкрийте Ком’юніті → Доповнення та встановіть потрібний набір. «Збережені» тримають набір у бібліотеці, кнопка «Встановити» додає його в редактор.',
    },
  'Сохранить слой как дополнение': { en: 'Save layer as add-on', uk: 'Зберегти шар як доповнення' },
  'Выгрузить файл дополнения': { en: 'Download the add-on’s file', uk: 'Вивантажити файл доповнення' },
  'Фигура, её ключи и эффекты сохранятся в вашем наборе на устройстве.': {
    en: 'The shape, its keyframes and its effects are kept in your add-on on this device.',
    uk: 'Фігура, її ключі та ефекти збережуться у вашому наборі на пристрої.',
  },
  'Откройте композицию и выберите фигуру, чтобы сохранить дополнение.': {
    en: 'Open the composition and select a shape to save an add-on.',
    uk: 'Відкрийте композицію та виберіть фігуру, щоб зберегти доповнення.',
  },
  'Набор установлен и добавлен в Saved': {
    ru: 'Набор установлен и добавлен в «Сохранённые»',
    en: 'Pack installed and saved',
    uk: 'Набір встановлено й додано до «Збережених»',
  },
} satisfies AreaTexts;
