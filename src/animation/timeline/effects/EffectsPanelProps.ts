import type { AnimationProject, Layer, LayerEffect, MotionOptions } from '#animation/document';
import type { RecipeTiming } from '../looks/applyLookRecipe';
import type { TimeSource } from '../panel/TimeSource';

/** The panel changes nothing itself: its owner acts on the callbacks. */
export interface EffectsPanelProps {
  layer: Layer | undefined;
  /** The edited composition. */
  view: AnimationProject;
  /** All of it, for its limits. */
  project: AnimationProject;
  /** The current time, which moves without a new rendering of the panel. */
  time: TimeSource;
  playing: boolean;
  readOnly: boolean;
  /** The layers that a transition would move, the lowest first. */
  recipeTargets: readonly string[];
  /** Opens with the transitions. */
  prefersRecipes: boolean;
  /** Its owner shows the `LayerSelect` in a heading above the panel. */
  hasHeading: boolean;

  onTime(time: number): void;
  onPlay(): void;
  onSelectLayer(layerId: string): void;
  /** Without `recordUndo` the effects are only tried out. */
  onUpdateEffects(layerId: string, effects: readonly LayerEffect[], recordUndo?: boolean): void;
  onMotion(presetId: string, options: Required<MotionOptions>): void;
  onRecipe(recipeId: string, timing: RecipeTiming): void;
  /** An effect or a look was put on the layer; `effectId` is the one to be edited now. */
  onApplied(effectId: string): void;
  /** What could not be done. */
  onFailure(failure: unknown): void;
}
