import type { AnimationProject, Layer, LayerEffect } from '#animation/document';
import type { TimeSource } from '../panel/TimeSource';

/** A layer's effects for those who edit them, with what they need of the composition. */
export interface EditedEffects {
  effects: readonly LayerEffect[];
  time: TimeSource;
  fps: number;
  duration: number;
  isLocked: boolean;
  /** Without `recordUndo` the effects are only tried out. */
  onUpdate(effects: readonly LayerEffect[], recordUndo?: boolean): void;
}

interface EffectsOwner {
  time: TimeSource;
  readOnly: boolean;
  onUpdateEffects?(layerId: string, effects: readonly LayerEffect[], recordUndo?: boolean): void;
}

/** The effects of a layer in this composition. Their owner keeps them and acts on every change. */
export function editedEffectsOf(
  layer: Layer | undefined,
  { fps, duration }: Pick<AnimationProject, 'fps' | 'duration'>,
  { time, readOnly, onUpdateEffects }: EffectsOwner,
): EditedEffects {
  const isLocked = readOnly || !layer || layer.locked;
  return {
    effects: layer?.effects ?? [],
    time,
    fps,
    duration,
    isLocked,
    onUpdate: (effects, recordUndo) => !isLocked && onUpdateEffects?.(layer.id, effects, recordUndo),
  };
}

/** The list with one effect changed; the list itself when nothing is new. */
export function withEffect(effects: readonly LayerEffect[], changed: LayerEffect): readonly LayerEffect[] {
  if (effects.includes(changed)) return effects;
  return effects.map((effect) => (effect.id === changed.id ? changed : effect));
}

/** Changes one effect as one undo step. */
export function changeEffect({ effects, onUpdate }: EditedEffects, changed: LayerEffect): void {
  const next = withEffect(effects, changed);
  if (next !== effects) onUpdate(next);
}

/** Moves an effect one place on or back in the stack. */
export function moveEffect({ effects, onUpdate }: EditedEffects, effect: LayerEffect, step: 1 | -1): void {
  const place = effects.indexOf(effect);
  const neighbour = effects[place + step];
  if (neighbour) onUpdate(effects.with(place + step, effect).with(place, neighbour));
}
