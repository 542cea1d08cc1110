import type { AreaTexts } from '#platform';

/** What the history of a shared project calls edits, and people who hear the page are told of them. */
export default {
  'Этот проект открыт только для просмотра.': {
    en: 'You can only view this project.',
    uk: 'Цей проєкт можна лише переглядати.',
  },
  'Добавление слоя': { en: 'Layer added', uk: 'Додавання шару' },
  'Удаление слоя': { en: 'Layer deleted', uk: 'Видалення шару' },
  'Изменение слоя': { en: 'Layer changed', uk: 'Зміна шару' },
  'Изменение слоёв': { en: 'Layers changed', uk: 'Зміна шарів' },
  'Изменение порядка слоёв': { en: 'Layers reordered', uk: 'Зміна порядку шарів' },
  'Изменение ключевых кадров': { en: 'Keyframes changed', uk: 'Зміна ключових кадрів' },
  'Изменение эффектов': { en: 'Effects changed', uk: 'Зміна ефектів' },
  'Изменение композиции': { en: 'Composition changed', uk: 'Зміна композиції' },
  'Группировка слоёв': { en: 'Layers grouped', uk: 'Групування шарів' },
  'Разрезание слоя': { en: 'Layer split', uk: 'Розрізання шару' },
  'Видимость слоя': { en: 'Layer visibility', uk: 'Видимість шару' },
  'Блокировка слоя': { en: 'Layer lock', uk: 'Блокування шару' },
  'Удаление точки': { en: 'Point deleted', uk: 'Видалення точки' },
  Отменено: { en: 'Undone', uk: 'Скасовано' },
  Возвращено: { en: 'Redone', uk: 'Повернуто' },
  'Изменения ИИ': { en: 'AI changes', uk: 'Зміни ШІ' },
  Заливка: { en: 'Fill', uk: 'Заливка' },
  'Команда плагина': { en: 'Plugin command', uk: 'Команда плагіна' },
  Вставка: { en: 'Pasted', uk: 'Вставлення' },
} satisfies AreaTexts;
