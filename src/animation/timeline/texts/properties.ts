import type { AreaTexts } from '#platform';

/** The editors of one property under the tracks. */
export default {
  'Перемещение и форма': { en: 'Motion and shape', uk: 'Переміщення і форма' },
  'Управление ключом': { en: 'Edit keyframe', uk: 'Керування ключем' },
  'Редактировать кривую': { en: 'Edit curve', uk: 'Редагувати криву' },
  '{v0} ключ: {v1}': { en: '{v0} keyframe: {v1}', uk: '{v0} ключ: {v1}' },
  'Выбрать свойство: {v0}, {v1}': { en: 'Select property: {v0}, {v1}', uk: 'Вибрати властивість: {v0}, {v1}' },
  'Активное свойство': { en: 'Active property', uk: 'Активна властивість' },
  'Параметры активного свойства': { en: 'Settings of the active property', uk: 'Параметри активної властивості' },
  'Скругление фигуры': { en: 'Corner radius of the shape', uk: 'Заокруглення фігури' },
  'Стороны фигуры': { en: 'Sides of the shape', uk: 'Сторони фігури' },
  'Стороны / лучи': { en: 'Sides / points', uk: 'Сторони / промені' },

  'Положение ключа': { en: 'Keyframe position', uk: 'Положення ключа' },
  'Время выбранного ключа': { en: 'Time of the selected keyframe', uk: 'Час вибраного ключа' },
  кадр: { en: 'frame', uk: 'кадр' },
  'Ключи включены': { en: 'Keyframes are on', uk: 'Ключі ввімкнені' },
  'Первый ключ → ◇': { en: 'First keyframe → ◇', uk: 'Перший ключ → ◇' },
  'Переместить ключ по кадрам': { en: 'Move the keyframe by frames', uk: 'Перемістити ключ по кадрах' },
  'Ключ на кадр назад': { en: 'Keyframe one frame back', uk: 'Ключ на кадр назад' },
  'Ключ на кадр вперёд': { en: 'Keyframe one frame forward', uk: 'Ключ на кадр уперед' },
  'На один кадр назад': { en: 'One frame back', uk: 'На один кадр назад' },
  'На один кадр вперёд': { en: 'One frame forward', uk: 'На один кадр уперед' },
  'Перетащите ромб, чтобы переместить ключ.': {
    en: 'Drag the diamond to move the keyframe.',
    uk: 'Перетягніть ромб, щоб перемістити ключ.',
  },
} satisfies AreaTexts;
