import type { GradientStop, LayerGradient } from '#animation/document';

/** The stop whose colour alone a gradient shows that has no way between its ends; nothing for any other. */
export function singleStopOf({ type, coordinates, stops }: LayerGradient): GradientStop | undefined {
  const [x1, y1, thirdNumber, y2] = coordinates;
  const hasNoLength = type === 'linear' ? x1 === thirdNumber && y1 === y2 : thirdNumber === 0;
  if (stops.length > 1 && !hasNoLength) return undefined;
  return stops.at(-1) ?? { offset: 0, color: '#000000', opacity: 0 };
}
