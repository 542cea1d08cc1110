import type { EffectLook } from './EffectLook';
import type { KeyframeBudget } from './keyframeBudget';
import type { FrameRange } from './presetFrameRange';

/** Whether there is room for the look's effects and for the keys that it needs on these frames. */
export function presetFitsBudget({ steps }: EffectLook, { first, last }: FrameRange, budget: KeyframeBudget): boolean {
  const frames = first < last ? last - first + 1 : 0;
  let keys = 0;
  for (const [, values] of steps)
    for (const value of Object.values(values)) if (typeof value === 'object') keys += Math.min(value.length, frames);
  return steps.length <= budget.effects && keys <= budget.keys;
}
