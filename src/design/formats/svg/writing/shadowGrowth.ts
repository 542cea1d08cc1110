import { type DesignNode, type Effect, widthOutside } from '#design/scene';

/** By how much the shape that throws a shadow is wider on every side than what the layer shows: on the canvas that is its filled shape, without the strokes around it. */
export function shadowGrowth(
  { type, fills, strokes }: Pick<DesignNode, 'type' | 'fills' | 'strokes'>,
  { type: effect, spread }: Effect,
): number {
  if (!fills.some(({ visible }) => visible)) return 0;
  const spreading = type === 'TEXT' ? 0 : spread;
  return effect === 'INNER_SHADOW' ? -spreading : spreading - Math.max(0, ...strokes.map(widthOutside));
}
