import { easingCurves } from './easing';
import { isAlike } from './joinEasingCurves';
import type { EasingName, KeyBezier, Keyframe } from './Keyframe';

/** The key eased by a curve, under its name where it has one. */
export function withCurve(key: Keyframe, bezier: KeyBezier): Keyframe {
  const { bezier: _, ...plain } = key;
  const named = Object.entries(easingCurves).find(([, curve]) => isAlike(curve, bezier));
  return named ? { ...plain, easing: named[0] as EasingName } : { ...plain, easing: 'linear', bezier };
}
