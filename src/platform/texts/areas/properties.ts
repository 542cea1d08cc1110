import { englishSources } from '../englishSources';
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

  ...englishSources({
    Transform: ['Трансформация', 'Трансформація'],
    Shape: ['Фигура', 'Фігура'],
    'Scale X, %': ['Масштаб X, %', 'Масштаб X, %'],
    'Scale Y, %': ['Масштаб Y, %', 'Масштаб Y, %'],
    'Rotation °': ['Поворот °', 'Поворот °'],
    'Opacity %': ['Прозрачность %', 'Непрозорість %'],
    'Anchor X': ['Якорь X', 'Якір X'],
    'Anchor Y': ['Якорь Y', 'Якір Y'],
  }),
  Anchor: { ru: 'Якорь', en: 'Anchor point', uk: 'Якір' },
};
