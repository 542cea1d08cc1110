import type { AnimatableProperty } from '#animation/document';
import { translate } from '#platform';

/** What each property is called, as source texts. */
export const propertyLabels: Record<AnimatableProperty, string> = {
  x: 'Позиция X',
  y: 'Позиция Y',
  width: 'Ширина',
  height: 'Высота',
  rotation: 'Поворот',
  scaleX: 'Масштаб X',
  scaleY: 'Масштаб Y',
  anchorX: 'Якорь X',
  anchorY: 'Якорь Y',
  opacity: 'Прозрачность',
  strokeWidth: 'Обводка',
  cornerRadius: 'Скругление',
};

/** A property's name in the current language. A name that belongs to no property is translated as it stands. */
export function propertyLabel(property: string): string {
  return translate(Object.hasOwn(propertyLabels, property) ? propertyLabels[property as AnimatableProperty] : property);
}
