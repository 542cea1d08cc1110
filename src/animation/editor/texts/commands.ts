import type { AreaTexts } from '#platform';

/** What the command palette offers. */
export const commandTexts: AreaTexts = {
  'Справка и ИИ': ['Help and AI', 'Довідка та ШІ'],
  Правка: ['Edit', 'Редагування'],
  'Таймлайн и ключи': ['Timeline and keyframes', 'Таймлайн і ключі'],
  'Слои и порядок': ['Layers and order', 'Шари та порядок'],
  'Эффекты After Effects': ['After Effects effects', 'Ефекти After Effects'],

  'Справочник горячих клавиш': ['Keyboard shortcut reference', 'Довідник гарячих клавіш'],

  'Отменить действие': ['Undo', 'Скасувати дію'],
  'Повторить действие': ['Redo', 'Повторити дію'],
  Копировать: ['Copy', 'Копіювати'],
  Вырезать: ['Cut', 'Вирізати'],
  Дублировать: ['Duplicate', 'Дублювати'],
  'Выбрать все': ['Select all', 'Вибрати все'],

  'Разрезать слой на кадре': ['Split layer at the frame', 'Розрізати шар на кадрі'],
  'Обрезать начало слоя': ['Trim layer start', 'Обрізати початок шару'],
  'Обрезать конец слоя': ['Trim layer end', 'Обрізати кінець шару'],
  'Сдвинуть начало слоя к курсору': ['Move layer start to the playhead', 'Зсунути початок шару до курсора'],
  'Сдвинуть конец слоя к курсору': ['Move layer end to the playhead', 'Зсунути кінець шару до курсора'],
  'Easy Ease (плавное ускорение)': ['Easy Ease', 'Easy Ease (плавне прискорення)'],
  'Предыдущий ключ (стрелка)': ['Previous keyframe (arrow)', 'Попередній ключ (стрілка)'],
  'Следующий ключ (стрелка)': ['Next keyframe (arrow)', 'Наступний ключ (стрілка)'],
  'Показать Position на таймлайне': ['Show Position in the timeline', 'Показати Position на таймлайні'],
  'Показать Scale на таймлайне': ['Show Scale in the timeline', 'Показати Scale на таймлайні'],
  'Показать Rotation на таймлайне': ['Show Rotation in the timeline', 'Показати Rotation на таймлайні'],
  'Показать Opacity на таймлайне': ['Show Opacity in the timeline', 'Показати Opacity на таймлайні'],
  'Показать Anchor Point на таймлайне': ['Show Anchor Point in the timeline', 'Показати Anchor Point на таймлайні'],
  'Показать все ключи слоя': ['Show all keyframes of the layer', 'Показати всі ключі шару'],
  'Поставить ключ (Трансформация)': ['Add keyframe (Transform)', 'Поставити ключ (Трансформація)'],

  'Воспроизведение / пауза': ['Play / pause', 'Відтворення / пауза'],
  'Кадр назад': ['Previous frame', 'Кадр назад'],
  'Кадр вперёд': ['Next frame', 'Кадр уперед'],
  '10 кадров назад': ['10 frames back', '10 кадрів назад'],
  '10 кадров вперёд': ['10 frames forward', '10 кадрів уперед'],
  'Перейти к началу слоя': ['Go to layer start', 'Перейти до початку шару'],
  'Перейти к концу слоя': ['Go to layer end', 'Перейти до кінця шару'],
  'Переключить цикл': ['Toggle loop', 'Перемкнути цикл'],
  'Открыть эффекты слоя': ['Open layer effects', 'Відкрити ефекти шару'],

  'Добавить эффект': ['Add effect', 'Додати ефект'],

  Группировать: ['Group', 'Групувати'],
  'На передний план': ['Bring to front', 'На передній план'],
  'На задний план': ['Send to back', 'На задній план'],
  'Скрыть / показать слой': ['Hide / show layer', 'Сховати / показати шар'],
  'Заблокировать / разблокировать слой': ['Lock / unlock layer', 'Заблокувати / розблокувати шар'],
  'Сдвинуть слой на 1 px (с Shift — 10 px)': [
    'Move layer by 1 px (10 px with Shift)',
    'Зсунути шар на 1 px (з Shift — 10 px)',
  ],

  'Приблизить холст': ['Zoom in on the canvas', 'Наблизити полотно'],
  'Отдалить холст': ['Zoom out of the canvas', 'Віддалити полотно'],
  'Отменить рисование / закрыть панель': ['Cancel drawing / close panel', 'Скасувати малювання / закрити панель'],
  Экспорт: ['Export', 'Експорт'],
};
