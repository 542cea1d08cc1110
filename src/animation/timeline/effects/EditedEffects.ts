import type { LayerEffect } from '#animation/document';
import type { TimeSource } from '../panel/TimeSource';

/** A layer's effects for those who edit them, with what they need of the composition. */
export interface EditedEffects {
  effects: LayerEffect[];
  time: TimeSource;
  fps: number;
  duration: number;
  isLocked: boolean;
  /** Without `recordUndo` the effects are only tried out. */
  onUpdate(effects: LayerEffect[], recordUndo?: boolean): void;
}

/** The list with one effect changed; the list itself when nothing is new. */
export function withEffect(effects: LayerEffect[], changed: LayerEffect): LayerEffect[] {
  if (effects.includes(changed)) return effects;
  return effects.map((effect) => (effect.id === changed.id ? changed : effect));
}

/** Changes one effect as one undo step. */
export function changeEffect({ effects, onUpdate }: EditedEffects, changed: LayerEffect): void {
  const next = withEffect(effects, changed);
  if (next !== effects) onUpdate(next);
}
