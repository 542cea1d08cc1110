import {
  type AnimationProject,
  type AnyKeyRef,
  type Layer,
  type LayerEffect,
  setEffectParameter,
  withEffectParameter,
} from '#animation/document';
import { countFromFirst } from '../numbers/countFromFirst';
import type { TimeSource } from '../panel/TimeSource';

/** A layer's effects for those who edit them, with what they need of the composition. */
export interface EditedEffects {
  /** As they are at this moment: others may change them while a hand holds one. */
  readonly effects: readonly LayerEffect[];
  time: TimeSource;
  fps: number;
  duration: number;
  isLocked: boolean;
  /** A new value is for the chosen key alone, also where a style has made it. */
  selectedKeys: readonly AnyKeyRef[];
  /** Without `recordUndo` the effects are only tried out. */
  onUpdate(effects: readonly LayerEffect[], recordUndo?: boolean): void;
}

interface EffectsOwner {
  time: TimeSource;
  readOnly: boolean;
  selectedKeys: readonly AnyKeyRef[];
  onUpdateEffects?(layerId: string, effects: readonly LayerEffect[], recordUndo?: boolean): void;
}

/** The effects of a layer in this composition. Their owner keeps them and acts on every change. */
export function editedEffectsOf(
  layerNow: () => Layer | undefined,
  { fps, duration }: Pick<AnimationProject, 'fps' | 'duration'>,
  { time, readOnly, selectedKeys, onUpdateEffects }: EffectsOwner,
): EditedEffects {
  const layer = layerNow();
  const isLocked = readOnly || !layer || layer.locked;
  return {
    get effects() {
      return layerNow()?.effects ?? [];
    },
    time,
    fps,
    duration,
    isLocked,
    selectedKeys,
    onUpdate: (effects, recordUndo) => !isLocked && onUpdateEffects?.(layer.id, effects, recordUndo),
  };
}

/** The list with one effect changed; the list itself when nothing is new. */
function withEffect(effects: readonly LayerEffect[], changed: LayerEffect): readonly LayerEffect[] {
  if (effects.includes(changed)) return effects;
  return effects.map((effect) => (effect.id === changed.id ? changed : effect));
}

/** The list with one parameter taken from another state of its effect; the list itself when nothing is new. */
export function withParameterOf(
  effects: readonly LayerEffect[],
  source: LayerEffect,
  parameter: string,
): readonly LayerEffect[] {
  const effect = effects.find(({ id, type }) => id === source.id && type === source.type);
  return effect ? withEffect(effects, withEffectParameter(effect, parameter, source)) : effects;
}

/** The effect with another value of a parameter at this moment, or at one that is held. */
export function withValueNow(
  { time, fps, duration, selectedKeys }: EditedEffects,
  effect: LayerEffect,
  parameter: string,
  value: number | string,
  now = time.now(),
): LayerEffect {
  return changeFirst(effect, [parameter, now, selectedKeys], (first) =>
    setEffectParameter(first, parameter, value, now, fps, duration, selectedKeys),
  );
}

const changeFirst = countFromFirst<LayerEffect>();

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
