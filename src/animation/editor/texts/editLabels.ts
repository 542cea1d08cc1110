import type { AreaTexts } from '#platform';

/** What the history of a shared project calls edits. */
export const editLabelTexts: AreaTexts = {
  'Этот проект открыт только для просмотра.': ['You can only view this project.', 'Цей проєкт можна лише переглядати.'],
  'Добавление слоя': ['Layer added', 'Додавання шару'],
  'Удаление слоя': ['Layer deleted', 'Видалення шару'],
  'Изменение слоя': ['Layer changed', 'Зміна шару'],
  'Изменение слоёв': ['Layers changed', 'Зміна шарів'],
  'Изменение порядка слоёв': ['Layers reordered', 'Зміна порядку шарів'],
  'Изменение ключевых кадров': ['Keyframes changed', 'Зміна ключових кадрів'],
  'Изменение эффектов': ['Effects changed', 'Зміна ефектів'],
  'Изменение композиции': ['Composition changed', 'Зміна композиції'],
  'Группировка слоёв': ['Layers grouped', 'Групування шарів'],
  'Разрезание слоя': ['Layer split', 'Розрізання шару'],
  'Видимость слоя': ['Layer visibility', 'Видимість шару'],
  'Блокировка слоя': ['Layer lock', 'Блокування шару'],
  'Удаление точки': ['Point deleted', 'Видалення точки'],
  Заливка: ['Fill', 'Заливка'],
  Вставка: ['Pasted', 'Вставлення'],
};
