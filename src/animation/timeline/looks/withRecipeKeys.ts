import {
  type AnimatableProperty,
  type AnimationProject,
  createEffect,
  effectParamsAt,
  fileLayerRanges,
  type Keyframe,
  keyableEffectParameter,
  keyframeValueAt,
  type Layer,
  type LayerEffect,
  layerPoseAt,
  maxEffectsPerLayer,
  newKeyId,
  restParameter,
  sameKeyTime,
  snapToFrame,
  sortedByTime,
  type Track,
  withPartedCurve,
} from '#animation/document';
import { clamp, type Draft } from '#basics';
import type { EffectChange, LookRecipe, ValueChange } from './LookRecipe';
import { isRoundedByClip } from './recipeAppliesToLayer';
import { replaceKeysInInterval } from './replaceKeysInInterval';
import { seenBox } from './seenBox';

/** A transition on the frame grid. */
interface Transition {
  from: number;
  to: number;
  strength: number;
  fps: number;
}

/** `maker` is the recipe, which its keys tell. */
type KeyedTransition = Transition & { maker: string };

/** The layer with the recipe's keys between the transition's two frames; keys outside them stay. */
export function withRecipeKeys(
  layer: Layer,
  recipe: LookRecipe,
  transition: Transition,
  view: AnimationProject,
): Layer {
  const { from, to, strength } = transition;
  const keyed: KeyedTransition = { ...transition, maker: recipe.id };
  const start = layerPoseAt(layer, from);
  const [startBlur, endBlur] = [from, to].map((time) => blurRadiusAt(layer, time));
  const [startBox, endBox] = [from, to].map((time) => seenBox(layer, time, view));
  const end = layerPoseAt(layer, to);
  const changes = recipe.changes({ start, end, startBox, endBox, startBlur, endBlur, strength });

  const tracks = { ...layer.tracks };
  for (const [name, change] of Object.entries(changes.layer ?? {})) {
    const property = name as AnimatableProperty;
    const held = withinLimits(change, fileLayerRanges[property]);
    tracks[property] = trackWithChange(layer.tracks[property], held, start[property], keyed);
  }
  const changed: Draft<Layer> = { ...layer, tracks };
  if (changes.effect) changed.effects = withEffectChange(layer.effects ?? [], changes.effect, keyed);
  if (recipe.roundedOnly && isRoundedByClip(layer)) changed.clipToRoundedBounds = true;
  return changed;
}

function blurRadiusAt({ effects = [] }: Layer, time: number): number {
  const blur = activeEffect(effects, 'blur');
  return blur ? Number(effectParamsAt(blur, time).params.radius) : 0;
}

function activeEffect(effects: readonly LayerEffect[], type: string): LayerEffect | undefined {
  return effects.find((effect) => effect.type === type && effect.enabled);
}

function withEffectChange(
  effects: readonly LayerEffect[],
  { type, unseen, values }: EffectChange,
  transition: KeyedTransition,
): LayerEffect[] {
  const found = activeEffect(effects, type);
  if (!found && effects.length >= maxEffectsPerLayer)
    throw new Error(`На слое может быть не более ${maxEffectsPerLayer} эффектов.`);
  const added = found ?? createEffect(type);
  const params = found ? found.params : { ...added.params, ...unseen };
  const tracks = { ...added.tracks };
  for (const [key, change] of Object.entries(values)) {
    const parameter = keyableEffectParameter(added, key);
    const held = withinLimits(change, [parameter.min, parameter.max]);
    tracks[key] = trackWithChange(
      tracks[key],
      held,
      Number(restParameter({ ...added, params }, parameter)),
      transition,
    );
  }
  const keyed = { ...added, params, tracks };
  return found ? effects.map((effect) => (effect === found ? keyed : effect)) : [...effects, keyed];
}

function withinLimits(change: ValueChange, [lowest, highest]: readonly [number, number]): ValueChange {
  return { ...change, from: clamp(change.from, lowest, highest), to: clamp(change.to, lowest, highest) };
}

/** What the value showed before the transition is held until then, unless it flows into it. */
function trackWithChange(
  track: Track = [],
  change: ValueChange,
  unchanged: number,
  { from, to, fps, maker }: KeyedTransition,
): Track {
  const held = snapToFrame(from - 1 / fps, fps);
  const isHeld = from >= 1 / fps && !(track.length && keyframeValueAt(track, from, unchanged) === change.from);
  const value = track.length ? keyframeValueAt(track, held, unchanged) : (change.before ?? unchanged);
  return replaceKeysInInterval(
    isHeld ? withHold(track, held, value, maker) : track,
    from,
    to,
    [
      { time: from, value: change.from, curve: change.curve },
      { time: to, value: change.to },
    ],
    maker,
  );
}

/** The track with a key that holds the value which it shows at `time`; the motion before it stays. */
function withHold(track: Track, time: number, value: number, maker: string): Track {
  const isHere = (key: Keyframe) => Math.abs(key.time - time) <= sameKeyTime;
  const added: Keyframe = { id: newKeyId(maker), time, value, easing: 'linear' };
  const keys = track.some(isHere) ? track : withPartedCurve(sortedByTime([...track, added]), time);
  return keys.map((key) => (isHere(key) ? { id: key.id, time: key.time, value: key.value, easing: 'hold' } : key));
}
