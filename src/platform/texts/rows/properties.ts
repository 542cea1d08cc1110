import type { AreaTexts } from '../AreaTexts';

/** The properties of a layer and their groups; its width and height are named among the pages' texts. */
export default {
  'Позиция X': { en: 'Position X', uk: 'Позиція X' },
  'Позиция Y': { en: 'Position Y', uk: 'Позиція Y' },
  Поворот: { en: 'Rotation', uk: 'Поворот' },
  'Масштаб X': { en: 'Scale X', uk: 'Масштаб X' },
  'Масштаб Y': { en: 'Scale Y', uk: 'Масштаб Y' },
  'Якорь X': { en: 'Anchor point X', uk: 'Якір X' },
  'Якорь Y': { en: 'Anchor point Y', uk: 'Якір Y' },
  Прозрачность: { en: 'Opacity', uk: 'Непрозорість' },
  Обводка: { en: 'Stroke', uk: 'Обведення' },
  Скругление: { en: 'Corner radius', uk: 'Заокруглення' },

  Transform: { ru: 'Трансформация', uk: 'Трансформація' },
  Shape: { ru: 'Фигура', uk: 'Фігура' },
  'Scale X, %': { ru: 'Масштаб X, %', uk: 'Масштаб X, %' },
  'Scale Y, %': { ru: 'Масштаб Y, %', uk: 'Масштаб Y, %' },
  'Rotation °': { ru: 'Поворот °', uk: 'Поворот °' },
  'Opacity %': { ru: 'Прозрачность %', uk: 'Непрозорість %' },
  'Anchor X': { ru: 'Якорь X', uk: 'Якір X' },
  'Anchor Y': { ru: 'Якорь Y', uk: 'Якір Y' },
  Anchor: { ru: 'Якорь', en: 'Anchor point', uk: 'Якір' },
} satisfies AreaTexts;
