import type { AnimatableProperty, Layer } from '#animation/document';

export interface EditedProperty {
  layer: Layer;
  property: AnimatableProperty;
  /** The layer is locked, or the timeline is only looked at. */
  isLocked: boolean;
}
