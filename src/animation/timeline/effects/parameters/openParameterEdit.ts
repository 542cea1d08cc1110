import type { LayerEffect } from '#animation/document';
import { type EditedEffects, withParameterOf, withValueNow } from '../EditedEffects';

/**
 * Opens an edit of one parameter. It stays at the frame at which it was opened, also when time goes on, and ends as one undo step.
 * "update" shows a value, "commit" keeps it, and "cancel" puts back what was there before. Everything else on the layer stays as it is by then.
 */
export function openParameterEdit(edited: EditedEffects, effect: LayerEffect, parameter: string) {
  const { time, onUpdate } = edited;
  const now = time.now();
  const withValue = (value: number | string) =>
    withParameterOf(edited.effects, withValueNow(edited, effect, parameter, value, now), parameter);
  let isShown = false;
  return (phase: 'update' | 'commit' | 'cancel', value: number | string): void => {
    if (phase === 'update') {
      isShown = true;
      onUpdate(withValue(value), false);
      return;
    }
    if (isShown) onUpdate(withParameterOf(edited.effects, effect, parameter), false);
    if (phase === 'cancel') return;
    const { effects } = edited;
    const changed = withValue(value);
    if (changed !== effects) onUpdate(changed);
  };
}
