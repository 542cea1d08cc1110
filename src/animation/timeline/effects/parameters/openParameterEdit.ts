import { type LayerEffect, setEffectParameter } from '#animation/document';
import { type EditedEffects, withEffect } from '../EditedEffects';

/**
 * Opens an edit of one parameter. It stays at the frame at which it was opened, also when time goes on, and ends as one undo step.
 * "update" shows a value, "commit" keeps it, and "cancel" puts back what was there before.
 */
export function openParameterEdit(
  { effects, time, fps, duration, onUpdate }: EditedEffects,
  effect: LayerEffect,
  parameter: string,
) {
  const now = time.now();
  const withValue = (value: number | string) =>
    withEffect(effects, setEffectParameter(effect, parameter, value, now, fps, duration));
  let isShown = false;
  return (phase: 'update' | 'commit' | 'cancel', value: number | string): void => {
    if (phase === 'update') {
      isShown = true;
      onUpdate(withValue(value), false);
      return;
    }
    if (isShown) onUpdate(effects, false);
    const changed = withValue(value);
    if (phase === 'commit' && changed !== effects) onUpdate(changed);
  };
}
