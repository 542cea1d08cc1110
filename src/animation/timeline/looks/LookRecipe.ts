import type { AnimatableProperty, KeyBezier, LayerPose, TransitionId } from '#animation/document';
import type { Size } from './seenBox';

/** A short transition that writes ordinary keys. Its texts are translated when shown. */
export interface LookRecipe {
  id: TransitionId;
  label: string;
  description: string;
  /** It rounds the corners, so it needs a rectangle, a picture or an instance. */
  roundedOnly?: true;
  changes(moment: RecipeMoment): RecipeChanges;
}

/** A layer as it is where the transition begins and where it ends, without the transition. */
interface RecipeMoment {
  start: LayerPose;
  end: LayerPose;
  /** The box around its middle that it fills there. A group's own box has the room in which its layers move. */
  startBox: Size;
  endBox: Size;
  /** The radius of the blur that the layer already has. */
  startBlur: number;
  endBlur: number;
  /** 0 to 2. */
  strength: number;
}

interface RecipeChanges {
  layer?: Partial<Record<AnimatableProperty, ValueChange>>;
  effect?: EffectChange;
}

export interface EffectChange {
  type: string;
  /** Values with which a new effect can't be seen. */
  unseen: Record<string, number>;
  values: Record<string, ValueChange>;
}

/** How one value goes through the transition. */
export interface ValueChange {
  from: number;
  to: number;
  curve: KeyBezier;
  /** Until the transition begins; as it was when absent. */
  before?: number;
}
