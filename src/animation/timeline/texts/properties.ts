import type { AreaTexts } from '#platform';

/** The editors of one property under the tracks. */
export const propertyTexts: AreaTexts = {
  'Перемещение и форма': ['Motion and shape', 'Переміщення і форма'],
  'Управление ключом': ['Edit keyframe', 'Керування ключем'],
  'Редактировать кривую': ['Edit curve', 'Редагувати криву'],
  '{v0} ключ: {v1}': ['{v0} keyframe: {v1}', '{v0} ключ: {v1}'],
  'Активное свойство': ['Active property', 'Активна властивість'],
  'Параметры активного свойства': ['Settings of the active property', 'Параметри активної властивості'],
  'Скругление фигуры': ['Corner radius of the shape', 'Заокруглення фігури'],
  'Стороны фигуры': ['Sides of the shape', 'Сторони фігури'],
  'Стороны / лучи': ['Sides / points', 'Сторони / промені'],

  'Положение ключа': ['Keyframe position', 'Положення ключа'],
  'Время выбранного ключа': ['Time of the selected keyframe', 'Час вибраного ключа'],
  кадр: ['frame', 'кадр'],
  'Ключи включены': ['Keyframes are on', 'Ключі ввімкнені'],
  'Первый ключ → ◇': ['First keyframe → ◇', 'Перший ключ → ◇'],
  'Переместить ключ по кадрам': ['Move the keyframe by frames', 'Перемістити ключ по кадрах'],
  'Ключ на кадр назад': ['Keyframe one frame back', 'Ключ на кадр назад'],
  'Ключ на кадр вперёд': ['Keyframe one frame forward', 'Ключ на кадр уперед'],
  'На один кадр назад': ['One frame back', 'На один кадр назад'],
  'На один кадр вперёд': ['One frame forward', 'На один кадр уперед'],
  'Перетащите ромб, чтобы переместить ключ.': [
    'Drag the diamond to move the keyframe.',
    'Перетягніть ромб, щоб перемістити ключ.',
  ],
};
