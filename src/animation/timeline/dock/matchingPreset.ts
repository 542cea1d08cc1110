import { type EasingPreset, easingPresets } from '#animation/document';
import type { EasingCurve } from '../curves/EasingCurve';

/** The ready-made easing that a key has; nothing when its curve is one of its own. */
export function matchingPreset({ easing, bezier }: EasingCurve): EasingPreset | undefined {
  return easingPresets.find((preset) => {
    if (!preset.bezier || !bezier) return !preset.bezier && !bezier && preset.easing === easing;
    return preset.bezier.every((number, k) => Math.abs(number - bezier[k]) < 0.01);
  });
}
