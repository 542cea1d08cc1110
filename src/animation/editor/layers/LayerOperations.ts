import type { AnimationProject, LayerEffect, MotionOptions } from '#animation/document';

/** What happens to the chosen layers, each as one undo step. Locked layers stay as they are. */
export interface LayerOperations {
  /** With `toggle` the layer joins or leaves those chosen together. */
  selectLayer(id: string, toggle?: boolean): void;
  deleteSelectedLayers(): void;
  duplicateSelectedLayer(): void;
  groupSelectedLayers(): void;
  splitSelectedLayer(): void;
  /** Moves one end of the layer's time to the playhead. */
  trimSelectedLayer(edge: 'in' | 'out'): void;
  /** Moves the whole layer in time, with its keys, until this end is at the playhead. */
  slideSelectedLayer(edge: 'in' | 'out'): void;
  /** One step up (1) or down (-1) in the stack. */
  moveSelectedLayerStep(step: 1 | -1): void;
  moveSelectedLayerToEdge(edge: 'front' | 'back'): void;
  /** Puts a layer directly above (`before`, as lists show the top one first) or below another. */
  moveLayerRelative(draggedId: string, targetId: string, before: boolean): void;
  /** Switches one layer, also a locked one. */
  toggleLayer(id: string, side: 'visible' | 'locked'): void;
  toggleSelectionVisibility(): void;
  toggleSelectionLock(): void;
  alignSelectionToComposition(axis: 'x' | 'y', edge: 'min' | 'center' | 'max'): void;
  addEffectToSelectedLayer(type: string): void;
  /** Gives a layer another list of effects, if it's a good one. Without `recordUndo` they are only tried out. */
  updateLayerEffects(layerId: string, effects: readonly LayerEffect[], recordUndo?: boolean): void;
  addShapeLayer(shapeId: string): void;
  applyMotionPresetToLayer(presetId: string, options: MotionOptions): void;
  /** Applies a recipe of the timeline room, which begins at `start`, to the recipe's targets or the selected layer. */
  applyLookRecipeToSelection(
    recipe: (view: AnimationProject, layerIds: readonly string[]) => AnimationProject,
    start: number,
  ): void;
}
