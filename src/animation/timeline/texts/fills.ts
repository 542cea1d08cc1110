import type { AreaTexts } from '#platform';

/** The editor of a layer's fill. */
export default {
  'Заливка слоя': { en: 'Layer fill', uk: 'Заливка шару' },
  'Тип заливки': { en: 'Fill type', uk: 'Тип заливки' },
  'Сплошной цвет': { en: 'Solid color', uk: 'Суцільний колір' },
  'Линейный градиент': { en: 'Linear gradient', uk: 'Лінійний градієнт' },
  'Радиальный градиент': { en: 'Radial gradient', uk: 'Радіальний градієнт' },
  'Без заливки': { en: 'No fill', uk: 'Без заливки' },
  'Цвет заливки': { en: 'Fill color', uk: 'Колір заливки' },
  'Непрозрачность заливки %': { en: 'Fill opacity %', uk: 'Непрозорість заливки %' },

  'Предпросмотр градиента': { en: 'Gradient preview', uk: 'Перегляд градієнта' },
  'Точка градиента': { en: 'Gradient stop', uk: 'Точка градієнта' },
  'Точка {v0}': { en: 'Stop {v0}', uk: 'Точка {v0}' },
  'Добавить точку градиента': { en: 'Add gradient stop', uk: 'Додати точку градієнта' },
  'Удалить точку градиента': { en: 'Delete gradient stop', uk: 'Видалити точку градієнта' },
  'Цвет точки градиента': { en: 'Stop color', uk: 'Колір точки градієнта' },
  'Непрозрачность точки %': { en: 'Stop opacity %', uk: 'Непрозорість точки %' },
  'Позиция точки %': { en: 'Stop position %', uk: 'Позиція точки %' },
  'Положение точки градиента': { en: 'Stop position', uk: 'Положення точки градієнта' },

  'Направление градиента °': { en: 'Gradient direction °', uk: 'Напрямок градієнта °' },
  'Направление градиента': { en: 'Gradient direction', uk: 'Напрямок градієнта' },
  'Размер градиента %': { en: 'Gradient size %', uk: 'Розмір градієнта %' },
  'Центр градиента X %': { en: 'Gradient center X %', uk: 'Центр градієнта X %' },
  'Центр градиента Y %': { en: 'Gradient center Y %', uk: 'Центр градієнта Y %' },
  Размер: { en: 'Size', uk: 'Розмір' },
  'Центр X': { en: 'Center X', uk: 'Центр X' },
  'Центр Y': { en: 'Center Y', uk: 'Центр Y' },
  'По центру': { en: 'Center', uk: 'По центру' },
} satisfies AreaTexts;
