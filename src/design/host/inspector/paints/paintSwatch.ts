/*
 * Turns a paint into a CSS background: a plain colour if it has no gradient stops, otherwise a CSS
 * gradient.
 */
import { closedStops, colorToHexAlpha, getGradientParameters, type Paint } from '#design/scene';

/** A paint as the ground of its little square. */
export function paintSwatch(paint: Paint): string {
  const { type, gradientStops = [] } = paint;
  if (!type.startsWith('GRADIENT') || !gradientStops.length) return colorToHexAlpha(paint.color);
  const { angle } = getGradientParameters(paint);
  const isAngular = type === 'GRADIENT_ANGULAR';
  const stops = (isAngular ? closedStops(gradientStops) : gradientStops).map(
    ({ color, position }) => `${colorToHexAlpha(color)} ${position * 100}%`,
  );
  // CSS counts from upwards, so an angle of 0 becomes 90deg, from left to right. The stops join
  // with commas by themselves.
  if (type === 'GRADIENT_LINEAR') return `linear-gradient(${angle + 90}deg, ${stops})`;
  return isAngular ? `conic-gradient(${stops})` : `radial-gradient(${stops})`;
}
