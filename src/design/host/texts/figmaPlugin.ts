import type { AreaTexts } from '#platform';

/** What the plugin for Figma says on its own page. It takes this table along; the studio shows the warnings that come with a file. */
export default {
  Фрейм: { en: 'Frame', uk: 'Фрейм' },
  'UI Kit · компоненты': { en: 'UI kit · components', uk: 'UI Kit · компоненти' },
  'Выделите один фрейм, группу или векторную фигуру. Несколько объектов сначала объедините в группу.': {
    en: 'Select one frame, group or vector shape. Group several objects first.',
    uk: 'Виділіть один фрейм, групу або векторну фігуру. Кілька об’єктів спершу об’єднайте в групу.',
  },
  'Отметьте элементы, которые станут компонентами. Без выделения здесь стоят компоненты страницы.': {
    en: 'Tick what should become components. With nothing selected, you see the page’s components here.',
    uk: 'Позначте елементи, які стануть компонентами. Якщо нічого не виділено, тут стоять компоненти сторінки.',
  },
  'На странице нет компонентов. Выделите фреймы или фигуры.': {
    en: 'The page has no components. Select frames or shapes.',
    uk: 'На сторінці немає компонентів. Виділіть фрейми або фігури.',
  },
  'Подготовить выделение': { en: 'Prepare selection', uk: 'Підготувати виділене' },
  'Готовим…': { en: 'Preparing…', uk: 'Готуємо…' },
  'Готово.': { en: 'Done.', uk: 'Готово.' },
  'Готово. Прочитайте предупреждения:': { en: 'Done. Read the warnings:', uk: 'Готово. Прочитайте попередження:' },
  'Скачать .vuxfigma.json': { en: 'Download .vuxfigma.json', uk: 'Завантажити .vuxfigma.json' },
  'Скачать .vuxkit.json': { en: 'Download .vuxkit.json', uk: 'Завантажити .vuxkit.json' },

  'Выделите один фрейм, группу или векторную фигуру.': {
    en: 'Select one frame, group or vector shape.',
    uk: 'Виділіть один фрейм, групу або векторну фігуру.',
  },
  'Отметьте от 1 до 64 элементов.': { en: 'Tick 1 to 64 elements.', uk: 'Позначте від 1 до 64 елементів.' },

  'Эффекты слоя «{v0}» не переносятся.': {
    en: 'The effects of “{v0}” don’t come over.',
    uk: 'Ефекти шару «{v0}» не переносяться.',
  },
  'Маска «{v0}» не переносится.': { en: 'The mask “{v0}” doesn’t come over.', uk: 'Маска «{v0}» не переноситься.' },
  'Градиент слоя «{v0}» стал одним цветом.': {
    en: 'The gradient of “{v0}” became one color.',
    uk: 'Градієнт шару «{v0}» став одним кольором.',
  },
  'Изображение слоя «{v0}» не переносится.': {
    en: 'The picture of “{v0}” doesn’t come over.',
    uk: 'Зображення шару «{v0}» не переноситься.',
  },
} satisfies AreaTexts;
