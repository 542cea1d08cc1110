/*
 * Turns a recipe's values into keys on one layer's property and effect tracks. Pose, box and blur
 * are read at both ends from a copy without the motions that have taken the layer away, and the
 * recipe derives its changes from them. The changes are then clamped and written onto the tracks
 * of the original layer, not of that copy. Properties and effect parameters share the last step,
 * `trackWithChange`, which drops overruled keys, holds the earlier value and replaces the keys in
 * the interval.
 */
import {
  type AnimatableProperty,
  type AnimationProject,
  createEffect,
  effectParamsAt,
  fileLayerRanges,
  isKeyAt,
  type Keyframe,
  keyableEffectParameter,
  keyframeValueAt,
  type Layer,
  type LayerEffect,
  type LayerPose,
  layerPoseAt,
  maxEffectsPerLayer,
  newKeyId,
  restParameter,
  restValue,
  sameKeyTime,
  snapToFrame,
  sortedByTime,
  type Track,
  type TransitionId,
  trackEntries,
  transitionKinds,
  withoutRemains,
  withPartedCurve,
} from '#animation/document';
import { clamp, type Draft } from '#basics';
import { isAway, type Passage, withoutOverruled } from './besideOtherMotion';
import type { EffectChange, LookRecipe, ValueChange } from './LookRecipe';
import { isRoundedByClip } from './recipeAppliesToLayer';
import { replaceKeysInInterval } from './replaceKeysInInterval';
import { seenBox } from './seenBox';

/** A transition on the frame grid. */
interface Transition extends Omit<Passage, 'kind'> {
  strength: number;
}

/** `maker` is the recipe, which its keys tell. */
type KeyedTransition = Passage & { maker: TransitionId };

/** The layer with the recipe's keys between the transition's two frames; keys outside them stay. */
export function withRecipeKeys(
  layer: Layer,
  recipe: LookRecipe,
  transition: Transition,
  view: AnimationProject,
): Layer {
  const { from, to, strength } = transition;
  const keyed: KeyedTransition = { ...transition, maker: recipe.id, kind: transitionKinds[recipe.id] };
  // An exit starts from what is visible at `from`; other kinds are judged by what is visible at
  // `to`.
  const present = presentLayer(layer, keyed.kind === 'exit' ? from : to);
  const [start, end] = [from, to].map((time) => seenPoseAt(present, time));
  const [startBlur, endBlur] = [from, to].map((time) => blurRadiusAt(present, time));
  const [startBox, endBox] = [from, to].map((time) => seenBox(present, time, view));
  const changes = recipe.changes({ start, end, startBox, endBox, startBlur, endBlur, strength });

  // A new record, so the given layer stays unchanged and `layer.tracks` still gives the former
  // keys in the loop.
  const tracks = { ...layer.tracks };
  for (const [name, change] of Object.entries(changes.layer ?? {})) {
    const property = name as AnimatableProperty;
    const held = withinLimits(change, fileLayerRanges[property]);
    tracks[property] = trackWithChange(layer.tracks[property], held, restValue(layer, property), keyed);
  }
  const changed: Draft<Layer> = { ...layer, tracks };
  if (changes.effect) changed.effects = withEffectChange(layer.effects ?? [], changes.effect, keyed);
  if (recipe.roundedOnly && isRoundedByClip(layer)) changed.clipToRoundedBounds = true;
  return withoutRemains(changed, layer, keyed.kind, [from, to]);
}

/** The layer without what other ready motions do to it while it is away. */
function presentLayer(layer: Layer, time: number): Layer {
  // If an earlier exit left opacity at 0, an entrance would otherwise read 0 as the value to
  // arrive at; without that track the resting opacity counts.
  const tracks = trackEntries(layer).filter(([property, track]) => !isAway(track, time, restValue(layer, property)));
  const effects = layer.effects?.map((effect) => ({
    ...effect,
    tracks: Object.fromEntries(
      Object.entries(effect.tracks).filter(([key, track]) => !isAway(track, time, Number(effect.params[key]))),
    ),
  }));
  return { ...layer, tracks: Object.fromEntries(tracks), ...(effects && { effects }) };
}

/** The layer at a time, as large and as opaque as at rest where keys have left nothing of it. */
function seenPoseAt(layer: Layer, time: number): LayerPose {
  // `||` is deliberate, as zero itself has to be replaced; a layer whose own value is zero still
  // gives zero.
  const pose = layerPoseAt(layer, time);
  return {
    ...pose,
    opacity: pose.opacity || layer.opacity,
    scaleX: pose.scaleX || layer.scaleX,
    scaleY: pose.scaleY || layer.scaleY,
  };
}

/**
 * Looks up the effect in the same way as `withEffectChange`, so the radius read here belongs to
 * the effect that receives the keys.
 */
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
  // A disabled effect of this type is passed over: a new one is added beside it, and the disabled
  // one still counts towards the limit.
  const found = activeEffect(effects, type);
  if (!found && effects.length >= maxEffectsPerLayer)
    throw new Error(`На слое может быть не более ${maxEffectsPerLayer} эффектов.`);
  const added = found ?? createEffect(type);
  // The `unseen` values go to a new effect alone, so that it shows nothing outside its keys; an
  // existing effect keeps its own resting parameters.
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
  // Replaces the effect in its place, since the order of the list is kept; a new one goes to the
  // end.
  return found ? effects.map((effect) => (effect === found ? keyed : effect)) : [...effects, keyed];
}

function withinLimits(change: ValueChange, [lowest, highest]: readonly [number, number]): ValueChange {
  return { ...change, from: clamp(change.from, lowest, highest), to: clamp(change.to, lowest, highest) };
}

/** What the value showed before the transition is held until then, unless it flows into it. */
function trackWithChange(former: Track = [], change: ValueChange, rest: number, transition: KeyedTransition): Track {
  const { from, to, fps, maker } = transition;
  const track = withoutOverruled(former, transition, rest);
  // The last frame before the transition: for a start at 2 seconds and 30 frames per second, this
  // is frame 59.
  const held = snapToFrame(from - 1 / fps, fps);
  const hasEarlier = track.some(({ time }) => time < from - sameKeyTime);
  // No hold is needed if earlier keys already arrive at exactly `change.from`, and there is no
  // room for one at time 0. `change.from` is already clamped here, so the comparison uses the
  // value that will be written.
  const isHeld = from >= 1 / fps && !(hasEarlier && keyframeValueAt(track, from, rest) === change.from);
  // An empty opacity track in a `blur-in` gets 0 from `before`; a change without `before` holds
  // the resting value.
  const value = hasEarlier ? keyframeValueAt(track, held, rest) : (change.before ?? rest);
  // The curve sits on the first key because a key shapes the stretch that follows it.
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
  const isHere = (key: Keyframe) => isKeyAt(key, time);
  const added: Keyframe = { id: newKeyId(maker), time, value, easing: 'linear' };
  // A key already on this frame keeps its own value, and `value` is ignored; otherwise the new key
  // splits a stretch, whose curve has to be parted.
  const keys = track.some(isHere) ? track : withPartedCurve(sortedByTime([...track, added]), time);
  // Rebuilt from named fields, so a former curve is dropped. With `hold` the value jumps at the
  // transition's first key instead of gliding there during the last frame.
  return keys.map((key) => (isHere(key) ? { id: key.id, time: key.time, value: key.value, easing: 'hold' } : key));
}
