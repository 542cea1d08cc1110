import type { AnimationProject, AnyKeyRef, Layer, LayerEffect, MotionOptions } from '#animation/document';
import type { ReadableStore } from '#platform';
import type { RecipeTiming } from '../looks/applyLookRecipe';
import type { TimeSource } from '../panel/TimeSource';

/** The panel changes nothing itself: its owner has what there is to show, and does what the panel asks for. */
export interface EffectsPanelOwner extends EffectsPanelOperations {
  readonly shown: ReadableStore<ShownInEffectsPanel>;
  /** The current time, which moves without a change of what is shown. */
  readonly time: TimeSource;
}

/** What there is to show. */
export interface ShownInEffectsPanel {
  layer: Layer | undefined;
  /** The edited composition. */
  view: AnimationProject;
  /** All of it, for its limits. */
  project: AnimationProject;
  playing: boolean;
  readOnly: boolean;
  /** The keys that are chosen in the timeline. */
  selectedKeys: readonly AnyKeyRef[];
  /** How many layers were chosen, with this one: motions and transitions move all of them. */
  layerCount: number;
  /** The panel was opened for motions. */
  offersMotions: boolean;
  /** The effect that was added last, wherever that was done: it is the one to be edited. */
  addedEffectId?: string | undefined;
}

/** What the panel asks for. */
export interface EffectsPanelOperations {
  onTime(time: number): void;
  /** Goes to a time at which a new look can be seen, which isn't where the user wants to go on. */
  onShowAt(time: number): void;
  onPlay(): void;
  onSelectLayer(layerId: string): void;
  /** Without `recordUndo` the effects are only tried out. */
  onUpdateEffects(layerId: string, effects: readonly LayerEffect[], recordUndo?: boolean): void;
  /** Puts more effects on the layer, and on those that were chosen together with it. Tells whether there was room. */
  onAddEffects(layerId: string, added: readonly LayerEffect[]): boolean;
  /** They were copied: all that pastes means them now. */
  onCopyEffects(effects: readonly LayerEffect[]): void;
  onMotion(presetId: string, options: MotionOptions): void;
  onRecipe(recipeId: string, timing: RecipeTiming): void;
  /** Shows the effects and motions of the installed packs. */
  onAddons(): void;
  /** An effect or a look was put on the layer; `effectId` is the one to be edited now. */
  onApplied(effectId: string): void;
  /** What could not be done. */
  onFailure(failure: unknown): void;
}
