import type { AreaTexts } from '#platform';

/** What the command palette offers. */
export default {
  'Справка и ИИ': { en: 'Help and AI', uk: 'Довідка та ШІ' },
  Правка: { en: 'Edit', uk: 'Редагування' },
  'Таймлайн и ключи': { en: 'Timeline and keyframes', uk: 'Таймлайн і ключі' },
  'Слои и порядок': { en: 'Layers and order', uk: 'Шари та порядок' },
  'Эффекты After Effects': { en: 'After Effects effects', uk: 'Ефекти After Effects' },

  'AI · текущий проект': { en: 'AI · current project', uk: 'ШІ · поточний проєкт' },
  'Справочник горячих клавиш': { en: 'Keyboard shortcut reference', uk: 'Довідник гарячих клавіш' },

  'Отменить действие': { en: 'Undo', uk: 'Скасувати дію' },
  'Повторить действие': { en: 'Redo', uk: 'Повторити дію' },
  Копировать: { en: 'Copy', uk: 'Копіювати' },
  Вырезать: { en: 'Cut', uk: 'Вирізати' },
  Дублировать: { en: 'Duplicate', uk: 'Дублювати' },
  'Выбрать все': { en: 'Select all', uk: 'Вибрати все' },

  'Разрезать слой на кадре': { en: 'Split layer at the frame', uk: 'Розрізати шар на кадрі' },
  'Обрезать начало слоя': { en: 'Trim layer start', uk: 'Обрізати початок шару' },
  'Обрезать конец слоя': { en: 'Trim layer end', uk: 'Обрізати кінець шару' },
  'Сдвинуть начало слоя к курсору': { en: 'Move layer start to the playhead', uk: 'Зсунути початок шару до курсора' },
  'Сдвинуть конец слоя к курсору': { en: 'Move layer end to the playhead', uk: 'Зсунути кінець шару до курсора' },
  'Easy Ease (плавное ускорение)': { en: 'Easy Ease', uk: 'Easy Ease (плавне прискорення)' },
  'Предыдущий ключ (стрелка)': { en: 'Previous keyframe (arrow)', uk: 'Попередній ключ (стрілка)' },
  'Следующий ключ (стрелка)': { en: 'Next keyframe (arrow)', uk: 'Наступний ключ (стрілка)' },
  'Показать Position на таймлайне': { en: 'Show Position in the timeline', uk: 'Показати Position на таймлайні' },
  'Показать Scale на таймлайне': { en: 'Show Scale in the timeline', uk: 'Показати Scale на таймлайні' },
  'Показать Rotation на таймлайне': { en: 'Show Rotation in the timeline', uk: 'Показати Rotation на таймлайні' },
  'Показать Opacity на таймлайне': { en: 'Show Opacity in the timeline', uk: 'Показати Opacity на таймлайні' },
  'Показать Anchor Point на таймлайне': {
    en: 'Show Anchor Point in the timeline',
    uk: 'Показати Anchor Point на таймлайні',
  },
  'Показать все ключи слоя': { en: 'Show all keyframes of the layer', uk: 'Показати всі ключі шару' },
  'Поставить ключ (Трансформация)': { en: 'Add keyframe (Transform)', uk: 'Поставити ключ (Трансформація)' },

  'Воспроизведение / пауза': { en: 'Play / pause', uk: 'Відтворення / пауза' },
  'Кадр назад': { en: 'Previous frame', uk: 'Кадр назад' },
  'Кадр вперёд': { en: 'Next frame', uk: 'Кадр уперед' },
  '10 кадров назад': { en: '10 frames back', uk: '10 кадрів назад' },
  '10 кадров вперёд': { en: '10 frames forward', uk: '10 кадрів уперед' },
  'Перейти к началу слоя': { en: 'Go to layer start', uk: 'Перейти до початку шару' },
  'Перейти к концу слоя': { en: 'Go to layer end', uk: 'Перейти до кінця шару' },
  'Переключить цикл': { en: 'Toggle loop', uk: 'Перемкнути цикл' },
  'Открыть эффекты слоя': { en: 'Open layer effects', uk: 'Відкрити ефекти шару' },

  'Добавить эффект': { en: 'Add effect', uk: 'Додати ефект' },

  Группировать: { en: 'Group', uk: 'Групувати' },
  'На передний план': { en: 'Bring to front', uk: 'На передній план' },
  'На задний план': { en: 'Send to back', uk: 'На задній план' },
  'Скрыть / показать слой': { en: 'Hide / show layer', uk: 'Сховати / показати шар' },
  'Заблокировать / разблокировать слой': { en: 'Lock / unlock layer', uk: 'Заблокувати / розблокувати шар' },
  'Сдвинуть слой на 1 px (с Shift — 10 px)': {
    en: 'Move layer by 1 px (10 px with Shift)',
    uk: 'Зсунути шар на 1 px (з Shift — 10 px)',
  },

  'Приблизить холст': { en: 'Zoom in on the canvas', uk: 'Наблизити полотно' },
  'Отдалить холст': { en: 'Zoom out of the canvas', uk: 'Віддалити полотно' },
  'Закончить рисование / закрыть панель': {
    en: 'Finish drawing / close panel',
    uk: 'Закінчити малювання / закрити панель',
  },
  Экспорт: { en: 'Export', uk: 'Експорт' },
} satisfies AreaTexts;
