import type { AreaTexts } from '#platform';

/** The pages and layers of a design, in the panel at the left. */
export default {
  Компоненты: { en: 'Components', uk: 'Компоненти' },
  'Новая страница': { en: 'New page', uk: 'Нова сторінка' },
  'Настройки страницы': { en: 'Page settings', uk: 'Налаштування сторінки' },
  'Название страницы': { en: 'Page name', uk: 'Назва сторінки' },
  'Удалить страницу': { en: 'Delete page', uk: 'Видалити сторінку' },
  'Страница удалится вместе со всеми слоями. Отменить это нельзя.': {
    en: 'The page goes with all its layers. This can’t be undone.',
    uk: 'Сторінка видалиться разом з усіма шарами. Скасувати це неможливо.',
  },
  'Выберите слои и создайте компонент в свойствах. Здесь появятся его экземпляры.': {
    en: 'Select layers and make a component of them in the properties. Its instances start here.',
    uk: 'Виберіть шари та створіть компонент у властивостях. Тут з’являться його екземпляри.',
  },
  'Выбрать несколько': { en: 'Select several', uk: 'Вибрати кілька' },
  'Выберите инструмент и нарисуйте первый элемент на холсте.': {
    en: 'Choose a tool and draw something on the canvas.',
    uk: 'Виберіть інструмент і намалюйте перший елемент на полотні.',
  },
  'Заблокировать / разблокировать': { en: 'Lock or unlock', uk: 'Заблокувати / розблокувати' },
  'Переименовать слои': { en: 'Rename layers', uk: 'Перейменувати шари' },
  Переименовать: { en: 'Rename', uk: 'Перейменувати' },
  'Новое название': { en: 'New name', uk: 'Нова назва' },
  'Что заменить': { en: 'Replace', uk: 'Що замінити' },
  'Всё название': { en: 'The whole name', uk: 'Усю назву' },
  'Номер ↑': { en: 'Number ↑', uk: 'Номер ↑' },
  'Номер ↓': { en: 'Number ↓', uk: 'Номер ↓' },
  'Считать с': { en: 'Count from', uk: 'Рахувати з' },
  Предпросмотр: { en: 'Preview', uk: 'Попередній перегляд' },
} satisfies AreaTexts;
