import {
  castsWhatItHolds,
  type DesignNode,
  drawnStrokes,
  type Effect,
  hasGround,
  isOpaque,
  type Paint,
  type Stroke,
  widthOutside,
} from '#design/scene';
import { boxNodeTypes } from './boxNodeTypes';
import { blendStyle } from './svgPaints';

/** By how much the shape that throws a shadow is wider on every side than what the layer shows: on the canvas that is its filled shape, without the strokes around it. */
export function shadowGrowth(node: DesignNode, { type: effect, spread }: Effect): number {
  const { type, fills } = node;
  if (!hasGround(fills)) return 0;
  const spreading = type === 'TEXT' ? 0 : spread;
  return effect === 'INNER_SHADOW' ? -spreading : spreading - Math.max(0, ...drawnStrokes(node).map(widthOutside));
}

/**
 * Whether the shadows of a layer have to be made of its shape alone. Nothing takes the strokes around that away again: along a box an even border
 * goes, and only from a shadow that falls outside. Without a fill, the shape itself doesn't show at all.
 */
export function hasShadowsOfFills(node: DesignNode): boolean {
  const { type, fills, effects } = node;
  const shadows = effects.filter((effect) => effect.visible && effect.type.endsWith('SHADOW'));
  if (!shadows.length || castsWhatItHolds(node)) return false;
  const isInside = shadows.some((shadow) => shadow.type === 'INNER_SHADOW');
  const shown = fills.filter(({ visible }) => visible);
  if (!hasGround(fills)) return isInside || !castsStrokes(node);
  // With the shadow in one filter, nothing would mix with what lies below the layer.
  if (!isOpaque(shown[0]) && shown.some(({ blendMode }) => blendStyle(blendMode))) return true;
  // What shines through in some places more than in others doesn't tell where the edge of the shape is.
  if (shown.some(isUnevenlyFaint) && shown.every((fill) => fill.opacity < 1 || isUnevenlyFaint(fill))) return true;
  const around = drawnStrokes(node).filter((stroke) => widthOutside(stroke) > 0);
  return around.length > 0 && (isInside || !boxNodeTypes.has(type) || !around.every(isEven));
}

/** Whether a shadow outside is that of the strokes, for want of a fill. */
export function castsStrokes({ fills, strokes }: Pick<DesignNode, 'fills' | 'strokes'>): boolean {
  return !hasGround(fills) && strokes.some(({ visible }) => visible);
}

function isEven({ type, opacity, dashPattern = [] }: Stroke): boolean {
  return type === 'SOLID' && opacity === 1 && !dashPattern.length;
}

/** How many times as opaque as what its fills show a layer's whole shape is, which throws its shadows; nothing where that differs from place to place. */
export function shapeStrength({ fills }: Pick<DesignNode, 'fills'>): number | undefined {
  const shown = fills.filter(({ visible }) => visible);
  const isEven = ({ type }: Paint) => type === 'SOLID' || type.startsWith('GRADIENT');
  const covered = 1 - shown.reduce((through, { opacity }) => through * (1 - opacity), 1);
  return covered && shown.every(isEven) && !shown.some(isUnevenlyFaint) ? 1 / covered : undefined;
}

/** Whether more shines through a paint in some places than in others. */
export function isUnevenlyFaint({ visible, type, gradientStops = [] }: Paint): boolean {
  return visible && type.startsWith('GRADIENT') && gradientStops.some(({ color }) => color.a < 1);
}
