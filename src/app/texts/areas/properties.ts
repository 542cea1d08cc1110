import type { AreaTexts } from '../TranslationEntry';

/** The properties of a layer and their groups; its width and height are named among the pages' texts. */
export const propertyTexts: AreaTexts = {
  'Позиция X': ['Position X', 'Позиція X'],
  'Позиция Y': ['Position Y', 'Позиція Y'],
  Поворот: ['Rotation', 'Поворот'],
  'Масштаб X': ['Scale X', 'Масштаб X'],
  'Масштаб Y': ['Scale Y', 'Масштаб Y'],
  'Якорь X': ['Anchor point X', 'Якір X'],
  'Якорь Y': ['Anchor point Y', 'Якір Y'],
  Прозрачность: ['Opacity', 'Непрозорість'],
  Обводка: ['Stroke', 'Обведення'],
  Скругление: ['Corner radius', 'Заокруглення'],
  Transform: { ru: 'Трансформация', en: 'Transform', uk: 'Трансформація' },
  Shape: { ru: 'Фигура', en: 'Shape', uk: 'Фігура' },
  Anchor: { ru: 'Якорь', en: 'Anchor point', uk: 'Якір' },
};
