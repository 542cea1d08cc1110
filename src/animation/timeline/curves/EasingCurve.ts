import { easingCurves, type KeyBezier, type Keyframe } from '#animation/document';

/** How the value goes from one key to the next. */
export type EasingCurve = Pick<Keyframe, 'easing' | 'bezier'>;

/** A key's curve alone. */
export function easingCurveOf({ easing, bezier }: EasingCurve): EasingCurve {
  return bezier ? { easing, bezier } : { easing };
}

/** The key with another curve; a bezier that the curve doesn't have goes. */
export function withEasingCurve({ bezier: _, ...key }: Keyframe, curve: EasingCurve): Keyframe {
  return { ...key, ...easingCurveOf(curve) };
}

/** The control points that shape the curve. "hold" has none and gets those of the straight way. */
export function curveControlPoints({ easing, bezier }: EasingCurve): KeyBezier {
  return bezier ?? easingCurves[easing === 'hold' ? 'linear' : easing];
}

/** Whether the value leaves the range between both keys on its way, or could. */
export function isOvershootCurve(curve: EasingCurve): boolean {
  const [, y1, , y2] = curveControlPoints(curve);
  return Math.min(y1, y2) < 0 || Math.max(y1, y2) > 1;
}
