import type { AreaTexts } from '#platform';

/** What can be done in the design editor, in the palette, the menu of the layers and the bar of tools. */
export default {
  'Инструменты дизайна': { en: 'Design tools', uk: 'Інструменти дизайну' },
  'Действия со слоями': { en: 'Layer actions', uk: 'Дії з шарами' },
  Инструменты: { en: 'Tools', uk: 'Інструменти' },
  Справка: { en: 'Help', uk: 'Довідка' },
  Выбрать: { en: 'Select', uk: 'Вибрати' },
  'Перемещать холст': { en: 'Hand', uk: 'Переміщати полотно' },
  Фрейм: { en: 'Frame', uk: 'Фрейм' },
  Текст: { en: 'Text', uk: 'Текст' },
  Перо: { en: 'Pen', uk: 'Перо' },
  Секция: { en: 'Section', uk: 'Секція' },
  Карандаш: { en: 'Pencil', uk: 'Олівець' },
  Разгруппировать: { en: 'Ungroup', uk: 'Розгрупувати' },
  'Обернуть во фрейм': { en: 'Frame selection', uk: 'Обгорнути у фрейм' },
  'Обернуть в автолейаут': { en: 'Wrap in auto layout', uk: 'Обгорнути в автолейаут' },
  'Создать компонент': { en: 'Create component', uk: 'Створити компонент' },
  'Отразить по горизонтали': { en: 'Flip horizontally', uk: 'Віддзеркалити по горизонталі' },
  'Отразить по вертикали': { en: 'Flip vertically', uk: 'Віддзеркалити по вертикалі' },
  'Войти внутрь фрейма / группы': { en: 'Go into the frame or group', uk: 'Увійти всередину фрейму / групи' },
  'Выделить родительский слой': { en: 'Select the parent layer', uk: 'Виділити батьківський шар' },
  'Следующий соседний слой': { en: 'Next sibling layer', uk: 'Наступний сусідній шар' },
  'Предыдущий соседний слой': { en: 'Previous sibling layer', uk: 'Попередній сусідній шар' },
  'Снять выделение': { en: 'Clear selection', uk: 'Зняти виділення' },
  Линейки: { en: 'Rulers', uk: 'Лінійки' },
  'Показать / скрыть линейки': { en: 'Show or hide rulers', uk: 'Показати / сховати лінійки' },
} satisfies AreaTexts;
