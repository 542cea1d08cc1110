import type { AreaTexts } from '#platform';

/** What can be done with layers in animations, too. Designs may be opened first, and then have these from here. */
export default {
  Вставить: { en: 'Paste', uk: 'Вставити' },
  'Выбрать все': { en: 'Select all', uk: 'Вибрати все' },
  Вырезать: { en: 'Cut', uk: 'Вирізати' },
  Выше: { en: 'Bring forward', uk: 'Вище' },
  Группировать: { en: 'Group', uk: 'Групувати' },
  Дублировать: { en: 'Duplicate', uk: 'Дублювати' },
  'Заблокировать / разблокировать слой': { en: 'Lock / unlock layer', uk: 'Заблокувати / розблокувати шар' },
  Звезда: { en: 'Star', uk: 'Зірка' },
  Копировать: { en: 'Copy', uk: 'Копіювати' },
  Линия: { en: 'Line', uk: 'Лінія' },
  'Масштаб 100%': { en: 'Zoom to 100%', uk: 'Масштаб 100%' },
  'На задний план': { en: 'Send to back', uk: 'На задній план' },
  'На передний план': { en: 'Bring to front', uk: 'На передній план' },
  Ниже: { en: 'Send backward', uk: 'Нижче' },
  'Отдалить холст': { en: 'Zoom out of the canvas', uk: 'Віддалити полотно' },
  'Отменить действие': { en: 'Undo', uk: 'Скасувати дію' },
  'Показать всё содержимое': { en: 'Zoom to fit', uk: 'Показати весь вміст' },
  Правка: { en: 'Edit', uk: 'Редагування' },
  'Приблизить холст': { en: 'Zoom in on the canvas', uk: 'Наблизити полотно' },
  Прямоугольник: { en: 'Rectangle', uk: 'Прямокутник' },
  'Сдвинуть слой на 1 px (с Shift — 10 px)': {
    en: 'Move layer by 1 px (10 px with Shift)',
    uk: 'Зсунути шар на 1 px (з Shift — 10 px)',
  },
  'Скрыть / показать слой': { en: 'Hide / show layer', uk: 'Сховати / показати шар' },
  'Слои и порядок': { en: 'Layers and order', uk: 'Шари та порядок' },
  'Справочник горячих клавиш': { en: 'Keyboard shortcut reference', uk: 'Довідник гарячих клавіш' },
  Эллипс: { en: 'Ellipse', uk: 'Еліпс' },
} satisfies AreaTexts;
