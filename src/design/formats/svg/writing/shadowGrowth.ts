import { type DesignNode, type Effect, type Paint, type Stroke, widthOutside } from '#design/scene';
import { boxNodeTypes } from './boxNodeTypes';

/** By how much the shape that throws a shadow is wider on every side than what the layer shows: on the canvas that is its filled shape, without the strokes around it. */
export function shadowGrowth(
  { type, fills, strokes }: Pick<DesignNode, 'type' | 'fills' | 'strokes'>,
  { type: effect, spread }: Effect,
): number {
  if (!fills.some(({ visible }) => visible)) return 0;
  const spreading = type === 'TEXT' ? 0 : spread;
  return effect === 'INNER_SHADOW' ? -spreading : spreading - Math.max(0, ...strokes.map(widthOutside));
}

/**
 * Whether the shadows of a layer have to be made of its fills alone, because nothing takes the strokes around these away again: along a box an
 * even border goes, and only from a shadow that falls outside.
 */
export function hasShadowsOfFills({
  type,
  fills,
  strokes,
  effects,
}: Pick<DesignNode, 'type' | 'fills' | 'strokes' | 'effects'>): boolean {
  const shadows = effects.filter((effect) => effect.visible && effect.type.endsWith('SHADOW'));
  const around = strokes.filter((stroke) => widthOutside(stroke) > 0);
  if (!shadows.length || !around.length || type === 'TEXT' || !fills.some(({ visible }) => visible)) return false;
  const isUneven = !boxNodeTypes.has(type) || !around.every(isEven);
  return isUneven || shadows.some((shadow) => shadow.type === 'INNER_SHADOW');
}

function isEven({ type, opacity, dashPattern = [] }: Stroke): boolean {
  return type === 'SOLID' && opacity === 1 && !dashPattern.length;
}

/** Whether more shines through a paint in some places than in others. */
export function isUnevenlyFaint({ visible, type, gradientStops = [] }: Paint): boolean {
  return visible && type.startsWith('GRADIENT') && gradientStops.some(({ color }) => color.a < 1);
}
